import { createContext, type ReactNode, use } from 'react'

/** The content to show while a page's code is loading. */
export const LoadingContentContext = createContext<ReactNode>(null)

/** Replaces the router's own fallback, which leaves the page blank. */
export const SuspenseFallback = () => use(LoadingContentContext)
