/** A fraction of a dollar as the settings name it: "2%", "2.5%". */
export function collarText(collar: number): string {
  return `${Math.round(collar * 1_000) / 10}%`
}
