/**
 * Whether a response's body is complete. On phones, a request succeeds even if its response was cut off. So
 * an empty body only counts as complete if the service says that there is none.
 */
export function isComplete({ status, headers }: Response, text: string): boolean {
  return text.trim() !== '' || status === 204 || headers.get('content-length') === '0'
}
