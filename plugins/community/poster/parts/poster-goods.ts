type Shown<Goods> = Partial<Goods>

/** At most six stand on a poster; five leave a sixth place empty. */
export function posterGoods<Goods>(list: Goods[]): Shown<Goods>[] {
  const shown: Shown<Goods>[] = list.slice(0, 6)
  return shown.length === 5 ? [...shown, {}] : shown
}
