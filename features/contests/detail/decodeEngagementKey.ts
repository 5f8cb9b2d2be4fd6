/** Decodes the contest's key from the page's URL. Returns an empty string if the encoding is invalid. */
export function decodeEngagementKey(text = ''): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
