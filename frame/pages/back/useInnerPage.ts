import { openLayers } from '@quorvex/platform/openLayers'
import { NavigationContext } from 'expo-router/react-navigation'
import { use, useEffect, useEffectEvent, useRef } from 'react'

/**
 * Makes "Back" call `goBack` while an inner page is open: content without a URL that replaces that of
 * a page or a sheet, such as the next step of a form. `steps` is the number of such steps that the
 * player can go back, or true for one.
 */
export function useInnerPage(steps: boolean | number, goBack: () => void) {
  const page = use(NavigationContext)
  const leave = useEffectEvent(goBack)
  const isInFront = useEffectEvent(() => page?.isFocused() ?? true)
  const count = Number(steps)
  const behind = useRef<(() => void)[]>([])
  // Steps that stay open stay registered, because the player may press "Back" while another one opens.
  useEffect(() => {
    const open = behind.current
    while (open.length > count) open.pop()?.()
    while (open.length < count) {
      open.push(
        openLayers.add(
          () => leave(),
          () => isInFront(),
        ),
      )
    }
  }, [count])
  useEffect(
    () => () => {
      for (const forget of behind.current.splice(0)) forget()
    },
    [],
  )
}
