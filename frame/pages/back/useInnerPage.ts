import { openLayers } from '@quorvex/platform/openLayers'
import { NavigationContext } from 'expo-router/react-navigation'
import { use, useEffect, useEffectEvent, useRef } from 'react'

/**
 * For what shows in the place of a page's or of a sheet's content, without an address: while it is open, every
 * "Back" leads out of that alone. `steps` is also how many of them lie behind the one that shows.
 */
export function useInnerPage(steps: boolean | number, goBack: () => void) {
  const page = use(NavigationContext)
  const leave = useEffectEvent(goBack)
  const isInFront = useEffectEvent(() => page?.isFocused() ?? true)
  const count = Number(steps)
  const behind = useRef<(() => void)[]>([])
  // Those that stay open keep their place: "Back" may be pressed while another one opens.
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
