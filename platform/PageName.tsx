export type PageNameProps = { name: string; isOpen: boolean }

/** Only browsers need this. On phones, screen readers move to the start of a new page by themselves. */
export function PageName(_props: PageNameProps) {
  return null
}
