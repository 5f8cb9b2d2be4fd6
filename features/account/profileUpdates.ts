import {
  type CurrentPlayer,
  updatePlayerDOB,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { patchQuery } from '@quorvex/frame/freshness'
import { meQuery } from '@quorvex/frame/player'
import { explainTakenUsername } from '@quorvex/frame/profileRules'
import { replaceRefusal } from '@quorvex/frame/queries'
import { type Sender, useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'

type ProfileUpdate<Change, Answer> = {
  save: (change: Change, sender: Sender) => Promise<Answer>
  success: string
  errorTitle: string
  /** Rethrows the service's refusal with a message that is more helpful here. */
  rethrowRefusal: (failure: unknown) => never
  onSuccess?: (answer: Answer) => void
}

type Profile = { player: CurrentPlayer }

/** Only the name that the player changes. */
type NameChange = { first_name: string } | { last_name: string }

export function useUpdateName() {
  const queryClient = useQueryClient()
  return useProfileUpdate({
    save: async (change: NameChange, sender) => {
      // The endpoint expects both names. Fetch the other one first: it may have
      // been changed on another device.
      const read = queryClient.fetchQuery({ ...meQuery, staleTime: 0, retry: false })
      const current = await read.catch(() => queryClient.getQueryData<Profile>(meQuery.queryKey))
      const { first_name = '', last_name = '' } = current?.player ?? {}
      const names = { first_name, last_name, ...change }
      await sender.sendIfSignedIn(() => updatePlayerName(names))
      return names
    },
    // Update the cached profile: the next change falls back on it if the profile can't be fetched.
    onSuccess: names =>
      patchQuery<Profile>(queryClient, meQuery.queryKey, ({ player }) => ({
        player: { ...player, ...names },
      })),
    success: 'Name updated.',
    errorTitle: "Couldn't update your name",
    rethrowRefusal: replaceRefusal('Your name can’t be changed after identity verification.'),
  })
}

/** Takes the date as "YYYY-MM-DD". */
export function useUpdateDob() {
  return useProfileUpdate({
    save: (dob: string) => updatePlayerDOB({ dob }),
    success: 'Date of birth updated.',
    errorTitle: "Couldn't update your date of birth",
    rethrowRefusal: replaceRefusal(
      'Your date of birth can’t be changed after identity verification.',
    ),
  })
}

export function useUpdateUsername() {
  return useProfileUpdate({
    save: (username: string) => updatePlayerUsername({ username }),
    success: 'Username updated.',
    errorTitle: "Couldn't update your username",
    rethrowRefusal: explainTakenUsername,
  })
}

function useProfileUpdate<Change, Answer>({
  save,
  rethrowRefusal,
  onSuccess,
  ...toasts
}: ProfileUpdate<Change, Answer>) {
  return useWrite({
    mutationFn: (change: Change, sender) => save(change, sender).catch(rethrowRefusal),
    itemOf: () => toasts.success,
    onSuccess,
    meta: { ...toasts, changes: 'profile' },
  })
}
