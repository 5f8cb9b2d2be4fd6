import { usePlayerSessionId, useSignOutCount } from '@quorvex/frame/session'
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

/**
 * Wraps a screen, so that it loses its state when a player session ends. Otherwise, the next player would see
 * what the last one typed and opened there.
 */
export function remountWithPlayerSession(screen: Screen) {
  const { route } = screen
  if (route.name === '(tabs)') return <SessionTabs {...screen} />
  // A group of pages, such as `(auth)`. Its own stack wraps each page in it.
  return route.name.startsWith('(') ? screen.children : <SessionPage {...screen} />
}

/**
 * Resets all tabs to their first pages when a new player session begins, and renders nothing until that is
 * done.
 */
function SessionTabs({ children, route, navigation }: Screen) {
  const sessionId = usePlayerSessionId()
  const [renderedSessionId, setRenderedSessionId] = useState(sessionId)
  useLayoutEffect(() => {
    if (sessionId === renderedSessionId) return
    navigation.dispatch(state =>
      CommonActions.reset({
        ...state,
        routes: state.routes.map(({ name, key, ...open }) =>
          key === route.key ? { name, key } : { name, key, ...open },
        ),
      }),
    )
    setRenderedSessionId(sessionId)
  }, [sessionId, renderedSessionId, navigation, route.key])
  return sessionId === renderedSessionId ? children : null
}

function SessionPage(screen: Screen) {
  return <Page key={usePlayerSessionId()} {...screen} />
}

function Page({ options, route, children }: Screen) {
  return (
    <>
      <PageTitle title={options.title} isComplete={route.name === 'join/[code]'} />
      {children}
    </>
  )
}

/**
 * Wraps the pages for signing in. They keep their state when a player signs in, because the form continues
 * after that. They lose it when a player signs out, even in another browser tab, so that nobody can read what
 * was typed.
 */
export function remountOnSignOut(screen: Screen) {
  return <SignInPage {...screen} />
}

function SignInPage(screen: Screen) {
  return <Page key={useSignOutCount()} {...screen} />
}
