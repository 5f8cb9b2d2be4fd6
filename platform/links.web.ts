/** Opens a web page in a new tab. "noopener" prevents that page from accessing this one. */
export async function openWebPage(url: string): Promise<void> {
  window.open(url, '_blank', 'noopener')
}

/** Opens a link such as "mailto:…" in the app that the device has for it. */
export async function openInOtherApp(link: string): Promise<void> {
  window.location.assign(link)
}
