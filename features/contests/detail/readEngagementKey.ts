/** The key in a page's address; nothing where the address is broken. */
export function readEngagementKey(text = ''): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
