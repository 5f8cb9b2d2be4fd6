type Path = `/${string}`

const MARKETS = '/(tabs)/markets'

/**
 * Where a link may send the player after signing in: only a path inside the app. "//" and "/\" begin
 * the address of another site.
 */
export function safeNextPath(next: unknown, fallback: Path = MARKETS): Path {
  const path = typeof next === 'string' ? decoded(next.trim()) : ''
  // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what it refuses
  return isPath(path) && !/^\/[/\\]|[\u0000-\u001f\u007f]/.test(path) ? path : fallback
}

function isPath(text: string): text is Path {
  return text.startsWith('/')
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
