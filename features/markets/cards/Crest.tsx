import { Avatar } from '@quorvex/ui'
import { Image } from 'expo-image'

type CrestProps = { name: string; image?: string; size?: number }

/** A competitor's mark, or initials where there is none. */
export function Crest({ name, image, size = 26 }: CrestProps) {
  if (!image) return <Avatar name={name} size={size} />
  return <Image source={image} contentFit="contain" style={{ width: size, height: size }} />
}
