import { useTurn } from '@quorvex/frame/session'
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
