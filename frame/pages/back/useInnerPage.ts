import { backNavigation } from '@quorvex/platform/backNavigation'
import { NavigationContext } from 'expo-router/react-navigation'
import { use, useEffect, useEffectEvent, useRef } from 'react'

/**
 * Makes "Back" call `goBack` while an inner page is open: content without a URL that replaces that of
 * a page or a sheet, such as the next step of a form. `steps` is the number of such steps that the
 * player can go back, or true for one.
 */
export function useInnerPage(steps: boolean | number, goBack: () => void) {
  const page = use(NavigationContext)
  const latestGoBack = useEffectEvent(goBack)
  const isInFront = useEffectEvent(() => page?.isFocused() ?? true)
  const count = Number(steps)
  const unregisterSteps = useRef<(() => void)[]>([])
  // Steps that stay open stay registered, because the player may press "Back" while another one opens.
  useEffect(() => {
    const open = unregisterSteps.current
    while (open.length > count) open.pop()?.()
    while (open.length < count) {
      open.push(
        backNavigation.addLayer(
          () => latestGoBack(),
          () => isInFront(),
        ),
      )
    }
  }, [count])
  useEffect(
    () => () => {
      for (const unregister of unregisterSteps.current.splice(0)) unregister()
    },
    [],
  )
}
