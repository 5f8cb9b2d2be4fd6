import { updatePlayerDOB, updatePlayerName, updatePlayerUsername } from '@quorvex/api'
import { takenUsername } from '@quorvex/frame/profileRules'
import { refusedAs } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'

type ProfileUpdate<Change> = {
  save: (change: Change) => Promise<unknown>
  success: string
  errorTitle: string
  /** Puts the service's refusal into words that help here. */
  refused: (failure: unknown) => never
}

export function useUpdateName() {
  return useProfileUpdate({
    save: updatePlayerName,
    success: 'Name updated.',
    errorTitle: "Couldn't update your name",
    refused: refusedAs('Your name can’t be changed after identity verification.'),
  })
}

/** Takes the date as "YYYY-MM-DD". */
export function useUpdateDob() {
  return useProfileUpdate({
    save: (dob: string) => updatePlayerDOB({ dob }),
    success: 'Date of birth updated.',
    errorTitle: "Couldn't update your date of birth",
    refused: refusedAs('Your date of birth can’t be changed after identity verification.'),
  })
}

export function useUpdateUsername() {
  return useProfileUpdate({
    save: (username: string) => updatePlayerUsername({ username }),
    success: 'Username updated.',
    errorTitle: "Couldn't update your username",
    refused: takenUsername,
  })
}

function useProfileUpdate<Change>({ save, refused, ...toasts }: ProfileUpdate<Change>) {
  return useWrite({
    mutationFn: (change: Change) => save(change).catch(refused),
    meta: { ...toasts, changes: 'profile' },
  })
}
