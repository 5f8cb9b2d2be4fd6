/** The logo of each league: a simple sign of its sport, recognisable even as small as a letter. */
const LOGOS: Record<string, string> = {
  football: [
    '<g transform="rotate(-40 24 24)">',
    '<path d="M2 24C9 8 39 8 46 24 39 40 9 40 2 24z" fill="#8A4B20"/>',
    '<path d="M16 24h16M19 20v8M24 20v8M29 20v8" stroke="#fff" stroke-width="3"/>',
    '</g>',
  ].join(''),
  // A pennant, as fans wave it at college games.
  'college-football': [
    '<path d="M4 3h5v42H4z" fill="#333B47"/>',
    '<path d="M9 5l37 14L9 33z" fill="#1F5FBF"/>',
    '<path d="M12 19c4-6 12-6 16 0-4 6-12 6-16 0z" fill="#fff"/>',
  ].join(''),
  basketball: [
    '<circle cx="24" cy="24" r="22" fill="#E8702A"/>',
    '<path d="M24 2v44M2 24h44M9 8c10 9 10 23 0 32M39 8c-10 9-10 23 0 32" fill="none" stroke="#3A1D0C" stroke-width="3"/>',
  ].join(''),
  soccer: [
    '<circle cx="24" cy="24" r="20.5" fill="#fff" stroke="#141922" stroke-width="3"/>',
    '<path d="M24 14l10 7-4 12H18l-4-12z" fill="#141922"/>',
    '<path d="M24 14V5M34 21l9-3M30 33l5 8M18 33l-5 8M14 21l-9-3" stroke="#141922" stroke-width="3"/>',
  ].join(''),
  tennis: [
    '<circle cx="24" cy="24" r="22" fill="#A9C51F"/>',
    '<path d="M10 7c9 9 9 25 0 34M38 7c-9 9-9 25 0 34" fill="none" stroke="#fff" stroke-width="4"/>',
  ].join(''),
}

export function drawLeagueLogo(name: string): string | undefined {
  return Object.hasOwn(LOGOS, name) ? LOGOS[name] : undefined
}
