/** Opens a page in a tab of its own, which can't reach back into this one. */
export async function openPage(address: string): Promise<void> {
  window.open(address, '_blank', 'noopener')
}

/** Hands a link such as "mailto:…" to the program that the device has for it. */
export async function openElsewhere(link: string): Promise<void> {
  window.location.assign(link)
}
