/** Opens a web page in a new tab. "noopener" prevents that page from accessing this one. */
export async function openPage(address: string): Promise<void> {
  window.open(address, '_blank', 'noopener')
}

/** Opens a link such as "mailto:…" in the app that the device has for it. */
export async function openElsewhere(link: string): Promise<void> {
  window.location.assign(link)
}
