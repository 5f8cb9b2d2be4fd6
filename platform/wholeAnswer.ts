/**
 * Phones hand on an answer that was cut off as if it were whole: one that holds nothing is whole only where the
 * service says that there is nothing.
 */
export function isWhole({ status, headers }: Response, text: string): boolean {
  return text.trim() !== '' || status === 204 || headers.get('content-length') === '0'
}
