import type { SharedContent } from './share'

/** Many browsers on desktops have none. */
export function hasShareSheet(): boolean {
  return typeof navigator.share === 'function'
}

/** Opens the system share sheet and waits until it closes. */
export async function openShareSheet({ title, message, url }: SharedContent): Promise<void> {
  // Browsers add the address to the text, where it stands already.
  const text = url ? message.replace(url, '').trim() : message
  await navigator.share({ title, text, url })
}
