import { Image, type ImageProps } from 'expo-image'
import { type ReactNode, useState } from 'react'

type PictureProps = ImageProps & {
  /** Stands in its place when it can't be loaded. */
  fallback?: ReactNode
}

/** A picture beside words that already tell what it shows: screen readers pass over it. */
export function Picture({ fallback = null, source, ...imageProps }: PictureProps) {
  const [lost, setLost] = useState<ImageProps['source']>()
  if (source && lost === source) return fallback
  return (
    <Image accessibilityLabel="" source={source} onError={() => setLost(source)} {...imageProps} />
  )
}
