import { Image, type ImageProps } from 'expo-image'

/** A picture beside words that already tell what it shows: screen readers pass over it. */
export function Picture(props: ImageProps) {
  return <Image accessibilityLabel="" {...props} />
}
