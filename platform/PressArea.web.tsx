import { Link } from 'expo-router'
import { useId, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import type { PressAreaProps } from './PressArea'

/** Tells the stylesheet which element lies beneath its siblings and takes their clicks. */
const UNDERLAY = { dataSet: { pressUnderlay: 'true' } }

/**
 * Browsers allow no button inside a button. So the pressable one lies beneath the content, and the
 * stylesheet lets clicks fall through to it, save those on controls.
 */
export function PressArea({
  href,
  onPress,
  style,
  testID,
  onLayout,
  children,
  ...pressableProps
}: PressAreaProps) {
  const surfaceId = useId()
  const [pressed, setPressed] = useState(false)
  const underlay = (
    <Pressable
      role={href === undefined ? 'button' : 'link'}
      // Named by all that lies above it, as if it held that.
      aria-labelledby={pressableProps['aria-label'] ? undefined : surfaceId}
      {...pressableProps}
      {...UNDERLAY}
      onPress={onPress}
      onPressIn={() => setPressed(true)}
      onPressOut={() => setPressed(false)}
      style={StyleSheet.absoluteFill}
    />
  )
  return (
    <View
      id={surfaceId}
      testID={testID}
      onLayout={onLayout}
      style={typeof style === 'function' ? style({ pressed }) : style}
    >
      {href === undefined || onPress ? (
        underlay
      ) : (
        <Link push asChild href={href}>
          {underlay}
        </Link>
      )}
      {typeof children === 'function' ? children({ pressed }) : children}
    </View>
  )
}
