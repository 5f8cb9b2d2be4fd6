import {
  type CurrentPlayer,
  updatePlayerDOB,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { meQuery } from '@quorvex/frame/player'
import { takenUsername } from '@quorvex/frame/profileRules'
import { refusedAs } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'

type ProfileUpdate<Change> = {
  save: (change: Change) => Promise<unknown>
  success: string
  errorTitle: string
  /** Puts the service's refusal into words that help here. */
  refused: (failure: unknown) => never
  onSuccess?: (answer: unknown, change: Change) => void
}

export function useUpdateName() {
  const queryClient = useQueryClient()
  return useProfileUpdate({
    save: updatePlayerName,
    // Each name is sent with the other one: until the profile has been read anew, that would be an old one.
    onSuccess: (_answer, names) =>
      queryClient.setQueryData<{ player: CurrentPlayer }>(
        meQuery.queryKey,
        known => known && { ...known, player: { ...known.player, ...names } },
      ),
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

function useProfileUpdate<Change>({ save, refused, onSuccess, ...toasts }: ProfileUpdate<Change>) {
  return useWrite({
    mutationFn: (change: Change) => save(change).catch(refused),
    onSuccess,
    meta: { ...toasts, changes: 'profile' },
  })
}
