/** Emoji, plain or percent-encoded. The router can't write them into a path, because it splits them in two. */
const EMOJI = /[\u{10000}-\u{10ffff}]|%F[0-4](%[89AB][0-9A-F]){3}/giu

/**
 * Removes from a URL what the app can't handle: repeated query parameters, because screens expect one string
 * for each name, and emoji in the path, which no page of the app has.
 */
export function cleanUrl(url: string): string {
  const [, path = '', query = '', hash = ''] = /^([^?#]*)(\?[^#]*)?(.*)$/s.exec(url) ?? []
  // Also remove parameters such as `toString`, which would hide the method of that name in the router's
  // objects.
  const names = new Set(Object.getOwnPropertyNames(Object.prototype))
  const uniqueParameters = query
    .slice(1)
    .split('&')
    .filter(parameter => {
      const name = decodeUrlPart(parameter.split('=', 1)[0] ?? '')
      const isFirst = !names.has(name)
      names.add(name)
      return isFirst
    })
  return path.replace(EMOJI, '_') + (query && `?${uniqueParameters.join('&')}`) + hash
}

/** Decodes part of a URL. Returns an empty string if it is malformed. */
export function decodeUrlPart(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
