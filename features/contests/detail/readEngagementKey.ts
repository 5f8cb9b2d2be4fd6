/** Decodes the contest's key from the page's URL. Returns an empty string if the encoding is invalid. */
export function readEngagementKey(text = ''): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
