import {
  UnansweredError,
  updatePlayerDOB,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { meQueryKey } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/queries'
import { useQueryClient } from '@tanstack/react-query'

type ProfileUpdate<Change> = {
  save: (change: Change) => Promise<unknown>
  success: string
  errorTitle: string
  /** Takes the place of whatever the service says; silence refuses nothing. */
  refusal: string
}

export function useUpdateName() {
  return useProfileUpdate({
    save: updatePlayerName,
    success: 'Name updated.',
    errorTitle: "Couldn't update your name",
    refusal: 'Your name can’t be changed after identity verification.',
  })
}

/** Takes the date as "YYYY-MM-DD". */
export function useUpdateDob() {
  return useProfileUpdate({
    save: (dob: string) => updatePlayerDOB({ dob }),
    success: 'Date of birth updated.',
    errorTitle: "Couldn't update your date of birth",
    refusal: 'Your date of birth can’t be changed after identity verification.',
  })
}

export function useUpdateUsername() {
  return useProfileUpdate({
    save: (username: string) => updatePlayerUsername({ username }),
    success: 'Username updated.',
    errorTitle: "Couldn't update your username",
    refusal: 'That username is already taken. Try another.',
  })
}

function useProfileUpdate<Change>({ save, refusal, ...toasts }: ProfileUpdate<Change>) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async (change: Change) => {
      await save(change).catch(error => {
        throw error instanceof UnansweredError ? error : new Error(refusal)
      })
    },
    onSuccess: () => queryClient.invalidateQueries({ queryKey: meQueryKey }),
    meta: toasts,
  })
}
