import { useSessionsEnded, useTurn } from '@quorvex/frame/session'
import {
  CommonActions,
  type NavigationProp,
  type ParamListBase,
} from 'expo-router/react-navigation'
import { type ReactElement, useLayoutEffect, useState } from 'react'
import { PageTitle } from './PageTitle'

type Screen = {
  children: ReactElement
  route: { name: string; key: string }
  navigation: NavigationProp<ParamListBase>
  options: { title?: string }
}

/** Another player finds the page anew, without what the last one typed and opened there. */
export function ofOneTurn(screen: Screen) {
  const { route } = screen
  if (route.name === '(tabs)') return <TabsOfOneTurn {...screen} />
  // Another group is no page: its own stack sees to those in it.
  return route.name.startsWith('(') ? screen.children : <OneTurn {...screen} />
}

/** Each tab begins at its first page. Until the last player's pages are forgotten there, none of them shows. */
function TabsOfOneTurn({ children, route, navigation }: Screen) {
  const turn = useTurn()
  const [shown, setShown] = useState(turn)
  useLayoutEffect(() => {
    if (turn === shown) return
    navigation.dispatch(state =>
      CommonActions.reset({
        ...state,
        routes: state.routes.map(({ name, key, ...open }) =>
          key === route.key ? { name, key } : { name, key, ...open },
        ),
      }),
    )
    setShown(turn)
  }, [turn, shown, navigation, route.key])
  return turn === shown ? children : null
}

function OneTurn(screen: Screen) {
  return <Page key={useTurn()} {...screen} />
}

function Page({ options, route, children }: Screen) {
  return (
    <>
      <PageTitle title={options.title} isWhole={route.name === 'join/[code]'} />
      {children}
    </>
  )
}

/**
 * A form for signing in goes on with the player whom it has just signed in. Once somebody has signed out,
 * in another browser tab too, nobody reads there what they typed.
 */
export function ofOneSession(screen: Screen) {
  return <OneSession {...screen} />
}

function OneSession(screen: Screen) {
  return <Page key={useSessionsEnded()} {...screen} />
}
