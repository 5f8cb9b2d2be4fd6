import type { ImageProps } from 'expo-image'
import type { CSSProperties } from 'react'
import { StyleSheet } from 'react-native'

/** A picture as the browser shows it. */
export function Image({
  source,
  contentFit = 'cover',
  style,
  accessibilityLabel = '',
  onError,
}: ImageProps) {
  const address = typeof source === 'object' && source && 'uri' in source ? source.uri : source
  return (
    <img
      src={String(address ?? '')}
      alt={accessibilityLabel}
      decoding="async"
      onError={() => onError?.({ error: 'The picture could not be loaded.' })}
      // The page is drawn first, and nothing is fetched that nobody sees.
      loading="lazy"
      style={{ ...(StyleSheet.flatten(style) as CSSProperties), objectFit: contentFit }}
    />
  )
}
