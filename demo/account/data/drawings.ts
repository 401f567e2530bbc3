import { svgAddress } from '../../drawing'

const font = 'font-family="PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif"'

const metals: [dark: string, light: string, ink: string][] = [
  ['#8d97a8', '#c9d0db', '#ffffff'],
  ['#7f8fa6', '#d3dbe8', '#ffffff'],
  ['#b98a3d', '#f3d493', '#ffffff'],
  ['#4d6b78', '#a9c6cf', '#ffffff'],
  ['#1f2026', '#55535f', '#f4dca8'],
]

/** The card of a level; 0 is that of shoppers without one. */
export const levelCard = (level: number, name: string) => {
  const [dark, light, ink] = metals[level]!
  return svgAddress(`viewBox="0 0 640 330" width="640" height="330"><defs><linearGradient id="a" x2="1" y2="1"><stop stop-color="${dark}"/><stop offset=".55" stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs>
<rect width="640" height="330" fill="url(#a)"/><g fill="#fff" opacity=".1"><circle cx="560" cy="40" r="170"/><circle cx="470" cy="330" r="110"/></g>
<path d="M488 96l26 26 32-44 32 44 26-26-12 84H500Z" fill="none" stroke="${ink}" stroke-opacity=".55" stroke-width="7" stroke-linejoin="round"/>
<g fill="${ink}" ${font}><text x="40" y="82" font-size="44" font-weight="700">${name}</text><text x="40" y="122" font-size="22" opacity=".8">拾光小集</text><text x="40" y="288" font-size="22" opacity=".8">好好生活，慢慢挑选</text></g>`)
}

/** The mark beside a member's name. */
export const levelBadge = (level: number) => {
  const [dark, light, ink] = metals[level]!
  return svgAddress(`viewBox="0 0 48 48" width="48" height="48"><defs><linearGradient id="a" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs>
<circle cx="24" cy="24" r="23" fill="url(#a)"/><path d="M12 18l6 6 6-10 6 10 6-6-3 16H15Z" fill="${ink}"/>`)
}

export const balanceHead = svgAddress(`viewBox="0 0 750 324" width="750" height="324" preserveAspectRatio="xMidYMid slice"><defs><linearGradient id="a" x2="1" y2="1"><stop stop-color="#ff7a5c"/><stop offset="1" stop-color="#f23b3d"/></linearGradient></defs>
<rect width="750" height="324" fill="url(#a)"/><g fill="#fff" opacity=".07"><circle cx="660" cy="30" r="180"/><circle cx="70" cy="330" r="150"/></g>`)

export const balanceAdvert = svgAddress(`viewBox="0 0 750 180" width="750" height="180"><defs><linearGradient id="a" x2="1"><stop stop-color="#fff3dc"/><stop offset="1" stop-color="#ffd9a0"/></linearGradient></defs>
<rect width="750" height="180" fill="url(#a)"/><circle cx="650" cy="90" r="120" fill="#fff" opacity=".35"/><path d="M600 66l22 22 28-40 28 40 22-22-10 66h-80Z" fill="#d9913a"/>
<g ${font} fill="#7a4a12"><text x="48" y="84" font-size="38" font-weight="700">升级会员 天天会员价</text><text x="48" y="130" font-size="25">看看离下一个等级还有多远 ›</text></g>`)

export const lotterySign = svgAddress(`viewBox="0 0 120 120" width="120" height="120"><circle cx="60" cy="60" r="58" fill="#ff4544"/><circle cx="60" cy="60" r="46" fill="#fff3d6"/>
<path d="M60 60V14a46 46 0 0 1 40 23ZM60 60l40 23a46 46 0 0 1-40 23ZM60 60L20 83a46 46 0 0 1 0-46Z" fill="#ffc53d"/><circle cx="60" cy="60" r="17" fill="#ff4544"/><path d="M60 34l8 16H52Z" fill="#ff4544"/>`)
