import { beforeRouter, step } from './historyEntry.web'
import type { Leave } from './unsaved'

function askByItself(event: BeforeUnloadEvent) {
  event.preventDefault()
}

export const unsaved = {
  guard(ask: (leave: Leave) => void): () => void {
    let cameFrom: number | undefined
    /** How far the browser has gone, while it is on its way back. */
    let away = 0
    const remember = ({ from }: NavigationCurrentEntryChangeEvent) => {
      cameFrom = from.index
    }
    // The browser has moved already. It goes back to the page, and the router hears nothing of either.
    const hear = (event: Event) => {
      if (away > 0) {
        event.stopImmediatePropagation()
        const steps = away
        away = 0
        return ask(() => {
          letGo()
          window.history.go(-steps)
        })
      }
      const steps = cameFrom === undefined ? 1 : cameFrom - indexNow()
      if (steps <= 0) return
      event.stopImmediatePropagation()
      away = steps
      step(steps)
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
