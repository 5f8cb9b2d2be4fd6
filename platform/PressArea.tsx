import { type Href, router } from 'expo-router'
import { Pressable, type PressableProps } from 'react-native'

export type PressAreaProps = PressableProps & {
  /** Opened by a press when there is no `onPress`. */
  href?: Href
}

/** A surface that is pressed as a whole and may yet hold buttons of its own. */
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
