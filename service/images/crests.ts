/*
 * Draws a team's crest as a string of SVG elements, without the `svg` element around them. The
 * colours, the outline and the shading follow from the team's id alone, so the same team gets the
 * same crest each time without anything being stored. The emblem follows the nickname if there is
 * one for it, and otherwise the id too.
 */
import { pickBySeed, teamColors } from './colors'

/** The emblem on a crest, as SVG paths in a square of 24 by 24: `fill` is filled, `line` is stroked. */
type Emblem = { fill?: string; line?: string }

/**
 * The keys are in lower case because `crestAddress` lowers the nickname it puts into the address:
 * a name that ends in "Beacons" leads to `beacons`.
 */
const EMBLEMS: Record<string, Emblem> = {
  anchors: {
    line: 'M12 8v14M7 11h10M3 14c1 5 4 8 9 8s8-3 9-8M12 8a3 3 0 1 1 0-6 3 3 0 0 1 0 6',
  },
  beacons: { fill: 'M9 3h6v5H9zM9 10h6l2 12H7z', line: 'M6 5 2 3M6 7 2 9M18 5l4-2M18 7l4 2' },
  comets: { fill: 'M16 2a6 6 0 1 1 0 12 6 6 0 0 1 0-12z', line: 'M8 7 2 13M10 13l-7 8M17 17l-5 5' },
  foxes: { fill: 'M2 2l7 5h6l7-5-1 11-9 9-9-9zM7 11l1 3 3 1zM17 11l-1 3-3 1z' },
  herons: {
    fill: 'M2 13c3-5 8-6 12-4V6c0-3 2-5 4-4l5 3-5 1-1 1v5c0 4-3 6-7 6-3 0-6-2-8-5z',
    line: 'M9 17v5M13 17v5',
  },
  kestrels: { fill: 'M12 8c2-4 6-6 11-5-1 6-4 10-8 11l-3 8-3-8C5 13 2 9 1 3c5-1 9 1 11 5z' },
  lanterns: {
    fill: 'M7 8h10l2 3v8l-2 3H7l-2-3v-8zM12 11c-4 4-3 8 0 8s4-4 0-8z',
    line: 'M8 8c0-7 8-7 8 0',
  },
  larks: {
    fill: 'M2 15c1-6 7-9 12-7 1-5 7-5 8-1l2 2-3 1c0 7-5 10-10 10l-6 3 1-5c-2 0-3-1-4-3z',
  },
  masons: { fill: 'M2 4h9v4H2zM13 4h9v4h-9zM6 10h12v4H6zM2 16h9v4H2zM13 16h9v4h-9z' },
  millers: { fill: 'M12 12 8 1h8zM12 12l11-4v8zM12 12l4 11H8zM12 12 1 16V8z' },
  otters: {
    fill: 'M5 3c2 0 3 1 4 2h6c1-1 2-2 4-2 3 1 3 5 1 6 2 7-2 13-8 13S2 16 4 9C2 8 2 4 5 3zM8 10v3h2v-3zM14 10v3h2v-3zM10 15l2 3 2-3z',
  },
  pilots: { fill: 'M1 11 23 2l-7 20-5-8 6-7-9 6z' },
  ramblers: { fill: 'M1 21 9 4l5 9 3-4 6 12zM9 8l-2 5 2 1 2-1z' },
  stags: {
    fill: 'M7 10h10l-3 9-2 4-2-4z',
    line: 'M8 10C4 9 3 6 4 1M4 7 1 4M16 10c4-1 5-4 4-9M20 7l3-3',
  },
  surveyors: { fill: 'M12 1a4 4 0 1 1 0 8 4 4 0 0 1 0-8z', line: 'M11 8 5 22M13 8l6 14M7 16h10' },
  tides: {
    line: 'M1 7c4-5 7-5 11 0s7 5 11 0M1 13c4-5 7-5 11 0s7 5 11 0M1 19c4-5 7-5 11 0s7 5 11 0',
  },
  voyagers: { fill: 'M11 1v14H2zM13 4l8 11h-8zM1 17h22l-4 5H5z' },
  wardens: { fill: 'M4 2h4v3h2V2h4v3h2V2h4v8l-2 2v10h-4v-6h-4v6H6V12l-2-2z' },
  weavers: { line: 'M8 2v5M8 11v11M16 2v11M16 17v5M2 9h11M17 9h5M2 15h4M10 15h12' },
}

const SHAPES = [
  'M24 3c6 3 12 4 18 4 1 18-4 32-18 38C10 39 5 25 6 7c6 0 12-1 18-4z',
  'M24 3a21 21 0 1 1 0 42 21 21 0 0 1 0-42z',
  'M7 5h34v22c0 8-8 14-17 18C15 41 7 35 7 27z',
  'M24 2l19 11v22L24 46 5 35V13z',
]

/** Patterns that darken a part of the shield. Each fits into every shape. */
const SHADINGS = [
  '',
  'M24 8v32c9-5 14-12 14-24V11c-5 0-9-1-14-3z',
  'M10 14h28v-3H10zM10 14h28v5H10z',
  'M10 27 36 12v9L12 35z',
]

/** Draws a shield in the team's colours. The white rim sets it off from dark backgrounds. */
export function drawCrest(team_id: string, nickname = ''): string {
  const { primary, accent } = teamColors(team_id)
  const shape = pickBySeed(SHAPES, team_id, 'shape')
  // An unknown or missing nickname falls back to a pick by id. Adding an emblem changes the length
  // of that list and so may change the crests of such teams. The defaults matter because many
  // emblems have just one of the two parts; the other would end up in its path as the text
  // `undefined`.
  const { fill = '', line = '' } =
    EMBLEMS[nickname] ?? pickBySeed(Object.values(EMBLEMS), team_id, 'device')
  // Later elements cover earlier ones. Strokes straddle the outline, so the white one reaches 2.5
  // outwards and the accent 1.25, which leaves a white rim of 1.25. The emblem is 24 × 1.05 = 25.2
  // wide, so its middle lies at 11.4 + 12.6 = 24, on the shield's axis.
  return [
    `<path d="${shape}" fill="${primary}" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>`,
    `<path d="${shape}" fill="${primary}" stroke="${accent}" stroke-width="2.5" stroke-linejoin="round"/>`,
    `<path d="${pickBySeed(SHADINGS, team_id, 'partition')}" fill="#000" fill-opacity=".2"/>`,
    '<g transform="translate(11.4 10.4) scale(1.05)">',
    `<path d="${fill}" fill="#fff" fill-rule="evenodd"/>`,
    `<path d="${line}" fill="none" stroke="#fff" stroke-width="2.4" stroke-linecap="round"/>`,
    '</g>',
  ].join('')
}
