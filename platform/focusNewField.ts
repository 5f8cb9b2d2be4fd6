/** Focuses the field of a new page or step. In browsers, this may wait for the screen reader. */
export function focusNewField(focusField: () => void) {
  focusField()
}
