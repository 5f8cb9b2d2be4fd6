/** What other features will put into the screens of the markets. Each draws nothing until it is built. */

/** How many followed players traded on a contest. */
export function NetworkBadge(_contest: { anchorKey: string }) {
  return null
}

type AnchorProps = { anchorType: string; anchorKey: string }

/** Names the followed players who traded here. */
export function NetworkStrip(_anchor: AnchorProps) {
  return null
}

/** What players say about a contest. */
export function ThreadPreview(_thread: AnchorProps & { title: string; placeholder: string }) {
  return null
}
