/** Formats an ordinal: "1st", "2nd", "11th". */
export function ordinal(count: number): string {
  return `${count}${suffixOf(count)}`
}

function suffixOf(count: number): string {
  if ([11, 12, 13].includes(count % 100)) return 'th'
  return ['th', 'st', 'nd', 'rd'][count % 10] ?? 'th'
}
