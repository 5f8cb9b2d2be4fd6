import { Picture, radius } from '@quorvex/ui'

/** Has no alternative text, because the contest's title beside it says what the picture shows. */
export function ContestPicture({ url }: { url: string }) {
  return (
    <Picture
      source={url}
      contentFit="cover"
      style={{ width: '100%', aspectRatio: 16 / 9, maxHeight: 160, borderRadius: radius.lg }}
    />
  )
}
