/** Formats a fraction of a dollar as a percentage, as in the settings: "2%", "2.5%". */
export function formatCollar(collar: number): string {
  return `${Math.round(collar * 1_000) / 10}%`
}
