const CONTROLS = 'a[href], button:enabled, input:enabled, textarea:enabled, [tabindex]'

/** Where Tab stops in there, in its order. */
export const tabStopsIn = (place: Element) =>
  [...place.querySelectorAll<HTMLElement>(CONTROLS)].filter(
    stop => stop.tabIndex >= 0 && stop.getClientRects().length > 0 && !stop.closest('[inert]'),
  )
