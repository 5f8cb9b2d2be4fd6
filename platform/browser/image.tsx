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
  const placed = StyleSheet.flatten(style) as CSSProperties
  const address = typeof source === 'object' && source && 'uri' in source ? source.uri : source
  return (
    <img
      src={String(address ?? '')}
      alt={accessibilityLabel}
      decoding="async"
      onError={() => onError?.({ error: 'The picture could not be loaded.' })}
      // The page is drawn first, and nothing is fetched that nobody sees.
      loading="lazy"
      style={{
        // Browsers don't stretch a picture between its edges, as they do a box.
        ...(placed?.position === 'absolute' && { width: '100%', height: '100%' }),
        ...placed,
        objectFit: contentFit,
      }}
    />
  )
}
