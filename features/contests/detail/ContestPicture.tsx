import { Picture, radius } from '@quorvex/ui'

/** Beside the contest's title, which says what it shows. */
export function ContestPicture({ url }: { url: string }) {
  return (
    <Picture
      source={url}
      contentFit="cover"
      style={{ width: '100%', aspectRatio: 16 / 9, maxHeight: 160, borderRadius: radius.lg }}
    />
  )
}
