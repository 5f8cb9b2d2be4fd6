import { createContext, type ReactNode, useContext, useEffect, useState } from 'react'
import { createStore, type StoreApi, useStore } from 'zustand'

/** What a ticket adds to the header of the sheet or the rail that contains it. */
type Header = { title?: string; right?: ReactNode }

const HeaderContext = createContext<StoreApi<Header> | undefined>(undefined)

/** Returns what the ticket adds to the header of the sheet or rail that contains it. */
export function useHeaderOutlet() {
  const [header] = useState(() => createStore<Header>(() => ({})))
  return {
    header,
    title: useStore(header, ({ title }) => title),
    right: <HeaderRight header={header} />,
  }
}

export const TicketHeaderProvider = HeaderContext.Provider

/**
 * Subscribes here, not in the sheet: if the whole sheet re-rendered, so would the ticket, which would change
 * the header again, in an endless loop.
 */
function HeaderRight({ header }: { header: StoreApi<Header> }) {
  return useStore(header, ({ right }) => right)
}

export function useTicketHeader(right: ReactNode) {
  const header = useContext(HeaderContext)
  useEffect(() => {
    header?.setState({ right })
    return () => header?.setState({ right: undefined })
  }, [header, right])
}

/** Replaces the default title of the sheet or the rail while `title` is set. */
export function useTicketTitle(title: string | undefined) {
  const header = useContext(HeaderContext)
  useEffect(() => {
    header?.setState({ title })
    return () => header?.setState({ title: undefined })
  }, [header, title])
}
