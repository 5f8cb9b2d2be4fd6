// What was searched for is no loss.
const FIELDS =
  'textarea, input:not([type=checkbox], [type=radio], [type=file], [enterkeyhint=search])'

/** Whether any field holds a text, also on a page that another one covers. */
export function hasTyped(): boolean {
  const fields = document.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>(FIELDS)
  return [...fields].some(({ value }) => value !== '')
}
