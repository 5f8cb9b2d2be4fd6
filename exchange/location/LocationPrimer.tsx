/*
 * Hosts the location check in a sheet whose title and content both follow the status in the shared
 * store. Starting a check changes that status, which swaps the intro for the progress view and
 * then for one of the outcomes. Only the note that a retry changed nothing is kept locally.
 */
import { FadeInUp, Sheet } from '@quorvex/ui'
import { useState } from 'react'
import { CheckIntro } from './CheckIntro'
import { CheckAllowed, CheckBlocked, CheckUnavailable } from './CheckOutcome'
import { CheckProgress } from './CheckProgress'
import { type LocationState, useLocationStore } from './useLocationStore'

type LocationPrimerProps = { visible: boolean; onClose: () => void }

/** Explains why the app needs the location, runs the check, and helps when it fails. */
export function LocationPrimer({ visible, onClose }: LocationPrimerProps) {
  const title = useLocationStore(titleOf)
  return (
    <Sheet visible={visible} onClose={onClose} title={title} size="compact">
      <LocationCheck onClose={onClose} />
    </Sheet>
  )
}

function LocationCheck({ onClose }: { onClose: () => void }) {
  // The state below sits outside the keyed FadeInUp, which is remounted when the status changes,
  // so it survives the step from 'checking' to the outcome.
  const location = useLocationStore()
  const [isUnchanged, setIsUnchanged] = useState(false)
  const check = async () => {
    setIsUnchanged(false)
    const { status, problem } = await location.resolve({ force: true })
    // Here location is still the snapshot from the render in which the player pressed, so this
    // compares the new problem with the previous one. 'timeout' followed by 'timeout' gives true,
    // 'timeout' followed by 'service_error' gives false.
    setIsUnchanged(status === 'unavailable' && problem === location.problem)
  }
  const steps = { location, onCheck: () => void check(), onClose }
  return (
    <FadeInUp key={location.status}>
      {location.status === 'unknown' && <CheckIntro {...steps} />}
      {location.status === 'checking' && <CheckProgress progress={location.progress} />}
      {location.status === 'allowed' && <CheckAllowed {...steps} />}
      {location.status === 'blocked' && <CheckBlocked {...steps} />}
      {location.status === 'unavailable' && (
        <CheckUnavailable {...steps} isUnchanged={isUnchanged} />
      )}
    </FadeInUp>
  )
}

function titleOf({ status, stateName }: LocationState): string {
  switch (status) {
    case 'checking':
      return 'Checking your location'
    case 'allowed':
      return stateName ? `You’re set in ${stateName}` : 'Location confirmed'
    case 'blocked':
      return `Not available ${stateName ? `in ${stateName}` : 'here'}`
    case 'unavailable':
      return 'We couldn’t get your location'
    default:
      return 'Confirm where you’re trading from'
  }
}
