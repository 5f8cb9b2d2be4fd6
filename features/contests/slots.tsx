/** What other features will put into the screens of the contests. Each draws nothing until it is built. */

type ThreadProps = { anchorType: string; anchorKey: string; title: string; placeholder: string }

/** What players say in a contest. */
export function ThreadPreview(_thread: ThreadProps) {
  return null
}
