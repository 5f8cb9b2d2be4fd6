/**
 * Puts ids into a path. Many come from links, so a value may not leave its segment: the characters
 * that end one are escaped, and "." and ".." are refused. Tabs and line breaks are escaped too: a
 * URL drops them silently, and ".\n." would become "..". Ordinary ids go out unchanged.
 *
 * The text is made when the request is, so that a refused id is a failed call like any other.
 */
export type Path = string | (() => string)

export function path(texts: TemplateStringsArray, ...values: unknown[]): () => string {
  return () => join(texts, values, value => value.replace(/[^!-~]|[/\\?#%]/gu, encodeURIComponent))
}

/** The same for free-form keys and codes, which are encoded whole. */
export function encodedPath(texts: TemplateStringsArray, ...values: unknown[]): () => string {
  return () => join(texts, values, encodeURIComponent)
}

function join(
  texts: TemplateStringsArray,
  values: unknown[],
  escapeValue: (value: string) => string,
): string {
  return texts.reduce((start, text, index) => {
    const value = String(values[index - 1])
    if (value === '.' || value === '..') throw new Error('This link is not valid')
    return start + escapeValue(value) + text
  })
}
