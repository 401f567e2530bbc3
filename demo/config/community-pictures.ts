/*
 * Builds the backgrounds, poster heads and status seals for captains and their buyers as SVG
 * strings, grouped by the names in the exported record. street and posterHead lay things drawn by
 * the caller over a coloured ground, while seal puts a white sign on a disc. The houses in street
 * have fixed roofs but reach down to the given height, so a taller picture gets longer walls
 * rather than larger houses.
 */
import { svg } from '../drawing'
import { thing } from '../pictures'

/**
 * Runs from the top left corner to the bottom right. Whoever uses it must fill with the same id:
 * each caller here passes g and refers to it as url(#g), so a change on one side alone would lose
 * the colour.
 */
const drawGround = (id: string, from: string, to: string) =>
  `<linearGradient id="${id}" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/** A row of houses with what the neighbours buy before it. */
const street = (height: number, from: string, to: string, ...things: string[]) =>
  svg(750, height, `${drawGround('g', from, to)}<rect width="750" height="${height}" fill="url(#g)"/><g fill="#fff" opacity=".12"><path d="M330 ${height}V150l70-56 70 56v${height}ZM480 ${height}V110h120v${height}ZM610 ${height}V170l60-48 60 48v${height}Z"/><circle cx="80" cy="40" r="120"/></g>${things.join('')}`)

/** The head of a poster; its words and goods are laid over it. */
const posterHead = (from: string, to: string, ...things: string[]) =>
  svg(650, 240, `${drawGround('g', from, to)}<path d="M0 0h650v190q-325 70-650 0Z" fill="url(#g)"/><text x="40" y="112" font-size="54" font-weight="700" fill="#fff" font-family="PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif">邻里一起买</text>${things.join('')}`)

/** Says how far an application has come. */
const seal = (colour: string, path: string) =>
  svg(240, 240, `<circle cx="120" cy="120" r="104" fill="${colour}" opacity=".12"/><circle cx="120" cy="120" r="72" fill="${colour}"/><path d="${path}" fill="none" stroke="#fff" stroke-width="12" stroke-linecap="round" stroke-linejoin="round"/>`)

/** What the screens of captains and their buyers show. */
export const communityPictures: Record<string, Record<string, string>> = {
  community: {
    bg: street(360, '#ff8a66', '#ff4f4c', thing('🧺', 620, 136, 180), thing('🍊', 500, 190, 84, -10)),
    apply: street(360, '#ffb054', '#ff7a3d', thing('🔑', 610, 150, 160, 12)),
    log: street(240, '#ff8a66', '#ff4f4c'),
    style1: posterHead('#ff8a66', '#ff4f4c', thing('🧺', 540, 110, 150)),
    style2: posterHead('#3fc9a0', '#1b9a78', thing('🥬', 540, 110, 150)),
    style3: posterHead('#ffb54d', '#f58a1f', thing('🍊', 540, 110, 150)),
    style4: posterHead('#6fa8ff', '#3d73e0', thing('🥚', 540, 110, 150)),
    poster_bg: street(1334, '#ffd9c0', '#ffb199'),
  },
  bonus: {
    wait: seal('#ffa63d', 'M120 82v40l26 18'),
    success: seal('#27c08d', 'M86 122l24 24 46-50'),
    progress: svg(600, 24, `${drawGround('g', '#ff9d5c', '#ff4544')}<rect width="600" height="24" fill="url(#g)"/><path d="${Array.from({ length: 20 }, (_, at) => `M${at * 32} 24l18-24h12l-18 24Z`).join('')}" fill="#fff" opacity=".18"/>`),
  },
}
