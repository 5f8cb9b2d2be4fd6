import { beforeRouter } from './historyEntry.web'
import type { Leave } from './unsaved'

function askByItself(event: BeforeUnloadEvent) {
  event.preventDefault()
}

export const unsaved = {
  guard(path: string, ask: (leave: Leave) => void): () => void {
    let cameFrom: number | undefined
    let isReturning = false
    const remember = ({ from }: NavigationCurrentEntryChangeEvent) => {
      cameFrom = from.index
    }
    // The browser has moved already. It goes back to the page, and the router hears nothing of either.
    const hear = (event: Event) => {
      const steps = cameFrom === undefined ? 1 : cameFrom - indexNow()
      const isArrival = window.location.pathname === path
      if (!isReturning && (isArrival || steps <= 0)) return
      event.stopImmediatePropagation()
      isReturning = !isReturning
      if (!isReturning) return
      window.history.go(steps)
      ask(() => {
        letGo()
        window.history.go(-steps)
      })
    }
    const letGo = () => {
      window.removeEventListener('beforeunload', askByItself)
      beforeRouter(undefined)
      window.navigation?.removeEventListener('currententrychange', remember)
    }
    window.addEventListener('beforeunload', askByItself)
    beforeRouter(hear)
    // Older browsers don't tell, and mostly it is one step.
    window.navigation?.addEventListener('currententrychange', remember)
    return letGo
  },
}

function indexNow(): number {
  return window.navigation?.currentEntry?.index ?? 0
}
