import { createContext, type ReactNode, use } from 'react'

/** What shows while a page's code is on its way. */
export const PageOnItsWay = createContext<ReactNode>(null)

/** Stands in for the router's own, which leaves the page blank. */
export const SuspenseFallback = () => use(PageOnItsWay)
