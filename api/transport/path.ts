/**
 * The path of a request. A function builds it when the request is sent, so that an invalid id rejects the
 * request's promise like any other error.
 */
export type Path = string | (() => string)

/**
 * Inserts ids into a path. Many ids come from links, so a value must not change the rest of the URL: "/",
 * "?", "#" and the like are escaped, and "." and ".." are refused. Tabs and line breaks are escaped too,
 * because URLs drop them silently, and ".\n." would become "..". Ordinary ids stay unchanged.
 */
export function path(texts: TemplateStringsArray, ...values: unknown[]): () => string {
  return () => join(texts, values, value => value.replace(/[^!-~]|[/\\?#%]/gu, encodeURIComponent))
}

/** Like `path`, but escapes all special characters. For keys and codes that may contain any text. */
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
