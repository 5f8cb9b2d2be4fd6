/** Gives a field the focus that has come with its page or step. */
export function focusArrived(focusField: () => void) {
  focusField()
}
