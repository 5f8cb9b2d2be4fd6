import { Link } from 'expo-router'
import { useId, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import type { PressAreaProps } from './PressArea'

/**
 * Marks the pressable element for the rules in `BrowserStyles`, which pass clicks on the content above it
 * through to it.
 */
const UNDERLAY = { dataSet: { pressUnderlay: 'true' } }

/**
 * An area that is pressed as a whole, but can contain other buttons. HTML allows no button inside a button,
 * so the pressable element lies beneath the content. The stylesheet lets clicks on the content pass through
 * to it, except clicks on other controls.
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
      // Labelled by the whole content, as if the content were inside the button.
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
