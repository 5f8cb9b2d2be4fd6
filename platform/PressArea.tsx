import { type Href, router } from 'expo-router'
import { Pressable, type PressableProps } from 'react-native'

export type PressAreaProps = PressableProps & {
  /** The route that a press opens if there is no `onPress`. */
  href?: Href
}

/** An area that is pressed as a whole, but can contain other buttons. */
export function PressArea({ href, onPress, ...pressableProps }: PressAreaProps) {
  const openRoute = href === undefined ? undefined : () => router.push(href)
  return (
    <Pressable
      role={href === undefined ? 'button' : 'link'}
      {...pressableProps}
      onPress={onPress ?? openRoute}
    />
  )
}
