const CONTROLS = 'a[href], button:enabled, input:enabled, textarea:enabled, [tabindex]'

/** Where Tab stops in there, in its order. Some may be out of sight. */
export const tabStopsIn = (place: Element) =>
  [...place.querySelectorAll<HTMLElement>(CONTROLS)].filter(({ tabIndex }) => tabIndex >= 0)
