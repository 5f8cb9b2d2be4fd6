import { radius } from '@quorvex/ui'
import { Image } from 'expo-image'

/** Beside the contest's title, which says what it shows. */
export function ContestPicture({ url }: { url: string }) {
  return (
    <Image
      accessibilityLabel=""
      source={url}
      contentFit="cover"
      style={{ width: '100%', aspectRatio: 16 / 9, maxHeight: 160, borderRadius: radius.lg }}
    />
  )
}
