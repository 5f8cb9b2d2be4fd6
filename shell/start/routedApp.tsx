import { firstPageIsOver } from '@quorvex/frame'
import { RouterContext, routerIsHere } from '@quorvex/platform/browser/router'
import * as router from 'expo-router'
import { App } from 'expo-router/build/qualified-entry'
import { renderRootComponent } from 'expo-router/build/renderRootComponent'
import { useEffect } from 'react'

/** The board removes the first page when it has rendered. On any other page, this timeout removes it. */
const LONGEST_COVER_MS = 5_000

routerIsHere(router)

function RoutedApp() {
  useEffect(() => {
    const uncovering = setTimeout(firstPageIsOver, LONGEST_COVER_MS)
    return () => clearTimeout(uncovering)
  }, [])
  return (
    <RouterContext value={router}>
      <App />
    </RouterContext>
  )
}

renderRootComponent(RoutedApp)
