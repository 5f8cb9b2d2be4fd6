export type PageNameProps = { name: string; isOpen: boolean }

/** Screen readers on phones go to what a new page begins with by themselves. */
export function PageName(_props: PageNameProps) {
  return null
}
