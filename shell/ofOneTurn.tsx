import { useSessionsEnded, useTurn } from '@quorvex/frame/session'
import { Fragment, type ReactElement } from 'react'

type Screen = { children: ReactElement; route: { name: string } }

/** Another player finds the page anew, without what the last one typed and opened there. */
export function ofOneTurn({ children, route }: Screen) {
  // A group is no page: its own stack sees to those in it.
  return route.name.startsWith('(') ? children : <OneTurn>{children}</OneTurn>
}

function OneTurn({ children }: { children: ReactElement }) {
  return <Fragment key={useTurn()}>{children}</Fragment>
}

/**
 * A form for signing in goes on with the player whom it has just signed in. Once somebody has signed out,
 * in another browser tab too, nobody reads there what they typed.
 */
export function ofOneSession({ children }: Screen) {
  return <OneSession>{children}</OneSession>
}

function OneSession({ children }: { children: ReactElement }) {
  return <Fragment key={useSessionsEnded()}>{children}</Fragment>
}
