import { removeFirstPage } from '@quorvex/frame'
import { RouterContext, setRouter } from '@quorvex/platform/browser/router'
import * as router from 'expo-router'
import { App } from 'expo-router/build/qualified-entry'
import { renderRootComponent } from 'expo-router/build/renderRootComponent'
import { useEffect } from 'react'

/**
 * The first page, which is shown while the app loads, is removed after this time at the latest. The board
 * removes it as soon as it has rendered.
 */
const MAX_FIRST_PAGE_MS = 5_000

setRouter(router)

function RoutedApp() {
  useEffect(() => {
    const timer = setTimeout(removeFirstPage, MAX_FIRST_PAGE_MS)
    return () => clearTimeout(timer)
  }, [])
  return (
    <RouterContext value={router}>
      <App />
    </RouterContext>
  )
}

renderRootComponent(RoutedApp)
