/**
 * Parts of invented names. A name combines the parts at the same index, and each list starts again at its
 * end. The lengths of the lists have no common divisor, so every combination occurs before one repeats.
 */
const BEGINNINGS = [
  'Alder',
  'Birch',
  'Cinder',
  'Dun',
  'Elder',
  'Fern',
  'Granite',
  'Hazel',
  'Juniper',
  'Linden',
  'Marl',
  'North',
  'Quarry',
  'Sable',
]
const PLACE_ENDINGS = [
  'bridge',
  'brook',
  'cliff',
  'dale',
  'field',
  'gate',
  'haven',
  'mere',
  'ridge',
  'vale',
  'wick',
]
const FAMILY_ENDINGS = ['croft', 'shaw', 'well', 'ton', 'hurst']
const NICKNAMES = [
  'Herons',
  'Otters',
  'Comets',
  'Lanterns',
  'Millers',
  'Ramblers',
  'Anchors',
  'Beacons',
  'Foxes',
  'Kestrels',
  'Pilots',
  'Stags',
  'Surveyors',
  'Tides',
  'Voyagers',
  'Wardens',
  'Weavers',
  'Larks',
  'Masons',
]
const FIRST_NAMES = [
  'Ansel',
  'Bram',
  'Corin',
  'Davi',
  'Emeka',
  'Falk',
  'Goran',
  'Hiro',
  'Ilan',
  'Joss',
  'Kofi',
  'Lior',
  'Mateo',
  'Niko',
  'Oren',
  'Piet',
  'Quill',
]

function pick(list: readonly string[], index: number): string {
  return list[index % list.length] ?? ''
}

export function placeName(index: number): string {
  return pick(BEGINNINGS, index) + pick(PLACE_ENDINGS, index)
}

export function nickname(index: number): string {
  return pick(NICKNAMES, index)
}

export function personName(index: number): string {
  return `${pick(FIRST_NAMES, index)} ${pick(BEGINNINGS, index)}${pick(FAMILY_ENDINGS, index)}`
}
