import { Image, type ImageProps } from 'expo-image'
import { type ReactNode, useState } from 'react'

type PictureProps = ImageProps & {
  /** Shown if the picture can't be loaded. */
  fallback?: ReactNode
}

/** A picture that screen readers skip, because the text beside it already says what it shows. */
export function Picture({ fallback = null, source, ...imageProps }: PictureProps) {
  const [failedSource, setFailedSource] = useState<ImageProps['source']>()
  if (source && failedSource === source) return fallback
  return (
    <Image
      accessibilityLabel=""
      source={source}
      onError={() => setFailedSource(source)}
      {...imageProps}
    />
  )
}
