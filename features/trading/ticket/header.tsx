import { createContext, type ReactNode, useContext, useEffect, useState } from 'react'
import { createStore, type StoreApi, useStore } from 'zustand'

/** What a ticket puts into the header of the sheet that holds it. */
type Header = { title?: string; right?: ReactNode }

const HeaderContext = createContext<StoreApi<Header> | undefined>(undefined)

/** The host's side. Where no host provides a header, the ticket does without. */
export function useHeaderOutlet() {
  const [header] = useState(() => createStore<Header>(() => ({})))
  return {
    header,
    title: useStore(header, ({ title }) => title),
    right: <HeaderRight header={header} />,
  }
}

export const TicketHeaderProvider = HeaderContext.Provider

/** Follows the ticket by itself: a host that drew anew would draw the ticket anew, and so on. */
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

/** Takes the place of the host's own title for as long as there is one. */
export function useTicketTitle(title: string | undefined) {
  const header = useContext(HeaderContext)
  useEffect(() => {
    header?.setState({ title })
    return () => header?.setState({ title: undefined })
  }, [header, title])
}
