/** A picture that needs no server. */
export const PICTURE = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180"><path fill="#6FB1EA" d="M0 0h320v180H0z"/><path fill="#0F9D58" d="M0 120h320v60H0z"/><circle cx="160" cy="100" r="44" fill="#fff"/></svg>',
)}`

/**
 * For specimens that need a handler although a press should change nothing in the gallery.
 */
export function doNothing() {}
