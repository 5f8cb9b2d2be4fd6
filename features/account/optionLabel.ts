/** Formats an option of a setting for its chip. */
export function optionLabel(setting: string, option: string): string {
  if (setting !== 'collar_pct') return option.charAt(0).toUpperCase() + option.slice(1)
  const percent = Number(option) * 100
  if (percent === 0) return 'Off'
  return `${Number.isInteger(percent) ? percent : percent.toFixed(1)}%`
}
