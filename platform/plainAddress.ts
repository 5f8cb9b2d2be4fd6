/** What the router can't write into a path: it takes such a sign apart. */
const EMOJI = /[\u{10000}-\u{10ffff}]|%F[0-4](%[89AB][0-9A-F]){3}/giu

/** Every screen reads one text by each name, and no page of ours has an emoji in its path. */
export function plainAddress(address: string): string {
  const [, path = '', query = '', hash = ''] = /^([^?#]*)(\?[^#]*)?(.*)$/s.exec(address) ?? []
  // What every object has of its own can't be read as text.
  const names = new Set(Object.getOwnPropertyNames(Object.prototype))
  const once = query
    .slice(1)
    .split('&')
    .filter(parameter => {
      const name = decoded(parameter.split('=', 1)[0] ?? '')
      const isFirst = !names.has(name)
      names.add(name)
      return isFirst
    })
  return path.replace(EMOJI, '_') + (query && `?${once.join('&')}`) + hash
}

/** Nothing where the text can't be decoded. */
export function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
