import {
  type CurrentPlayer,
  updatePlayerDOB,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { useEditMe } from '@quorvex/frame/player'
import { takenUsername } from '@quorvex/frame/profileRules'
import { refusedAs } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'

type ProfileUpdate<Change> = {
  save: (change: Change) => Promise<unknown>
  isMade: (player: CurrentPlayer, change: Change) => boolean
  success: string
  errorTitle: string
  /** Puts the service's refusal into words that help here. */
  refused: (failure: unknown) => never
}

export function useUpdateName() {
  return useProfileUpdate({
    save: updatePlayerName,
    isMade: ({ first_name = '', last_name = '' }, name) =>
      first_name === name.first_name && last_name === name.last_name,
    success: 'Name updated.',
    errorTitle: "Couldn't update your name",
    refused: refusedAs('Your name can’t be changed after identity verification.'),
  })
}

/** Takes the date as "YYYY-MM-DD". */
export function useUpdateDob() {
  return useProfileUpdate({
    save: (dob: string) => updatePlayerDOB({ dob }),
    isMade: (player, dob) => player.dob?.startsWith(dob) === true,
    success: 'Date of birth updated.',
    errorTitle: "Couldn't update your date of birth",
    refused: refusedAs('Your date of birth can’t be changed after identity verification.'),
  })
}

export function useUpdateUsername() {
  return useProfileUpdate({
    save: (username: string) => updatePlayerUsername({ username }),
    isMade: (player, username) => player.username === username,
    success: 'Username updated.',
    errorTitle: "Couldn't update your username",
    refused: takenUsername,
  })
}

function useProfileUpdate<Change>({ save, isMade, refused, ...toasts }: ProfileUpdate<Change>) {
  const editMe = useEditMe()
  return useWrite({
    mutationFn: (change: Change) =>
      editMe(
        () => save(change).catch(refused),
        player => isMade(player, change),
      ),
    meta: toasts,
  })
}
