/*
 * Mounts the tour when it is first due or requested, then keeps it mounted and changes only its
 * visibility.
 */
import { lazy, Suspense, useState } from 'react'
import { useTourStore } from './tourStore'
import { useWelcomeTour } from './useWelcomeTour'

const WelcomeTour = lazy(async () => ({ default: (await import('./WelcomeTour')).WelcomeTour }))

/** Shows the tour to new players, and to others when they ask for it. */
export function WelcomeTourHost() {
  const { open, dismiss } = useWelcomeTour()
  const { requested, close } = useTourStore()
  const isShown = open || requested
  const [isNeeded, setIsNeeded] = useState(false)
  if (isShown && !isNeeded) setIsNeeded(true)
  if (!isNeeded) return null
  return (
    <Suspense fallback={null}>
      <WelcomeTour
        visible={isShown}
        onClose={() => {
          // Either source can have opened the tour, so both are cleared: one left set would keep
          // `isShown` true.
          dismiss()
          close()
        }}
      />
    </Suspense>
  )
}
