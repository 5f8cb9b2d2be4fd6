import type { ImageProps } from 'expo-image'
import type { CSSProperties } from 'react'
import { StyleSheet } from 'react-native'

/** Replaces the `Image` of `expo-image`. */
export function Image({
  source,
  contentFit = 'cover',
  style,
  accessibilityLabel = '',
  onError,
}: ImageProps) {
  const flatStyle = StyleSheet.flatten(style) as CSSProperties
  const url = typeof source === 'object' && source && 'uri' in source ? source.uri : source
  return (
    <img
      src={String(url ?? '')}
      alt={accessibilityLabel}
      decoding="async"
      onError={() => onError?.({ error: 'The picture could not be loaded.' })}
      // Images below the viewport aren't loaded until the player scrolls to them.
      loading="lazy"
      style={{
        // Unlike other elements, an image isn't stretched between its edges.
        ...(flatStyle?.position === 'absolute' && { width: '100%', height: '100%' }),
        ...flatStyle,
        objectFit: contentFit,
      }}
    />
  )
}
