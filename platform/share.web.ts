import type { SharedContent } from './share'

/** Many desktop browsers have no share sheet. */
export function hasShareSheet(): boolean {
  return typeof navigator.share === 'function'
}

/** Opens the system share sheet and waits until it closes. */
export async function openShareSheet({ title, message, url }: SharedContent): Promise<void> {
  // Browsers append the URL to the text, so remove it from there.
  const text = url ? message.replace(url, '').trim() : message
  await navigator.share({ title, text, url })
}
