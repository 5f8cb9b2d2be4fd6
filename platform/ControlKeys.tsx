/** Keys are for browsers: a phone's keyboard presses what has the focus by itself. */
export function ControlKeys() {
  return null
}
