import {
  confirmPlayerEmail,
  createPlayerPassword,
  tryCodeRequest,
  UnansweredError,
  updatePlayerDOB,
  updatePlayerEmail,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { meQueryKey, REFERRAL_KEY } from '@quorvex/frame/player'
import { dobToISO } from '@quorvex/frame/profileRules'
import { useQueryClient } from '@tanstack/react-query'

/** What each step of the wizard sends. A refusal rejects with the words to show. */
export function useSaveProfile() {
  const queryClient = useQueryClient()
  const readPlayerAgain = () => queryClient.invalidateQueries({ queryKey: meQueryKey })
  return {
    async name(first_name: string, last_name: string) {
      await updatePlayerName({ first_name, last_name })
      await readPlayerAgain()
    },
    async dob(typed: string) {
      const dob = dobToISO(typed)
      if (!dob) throw new Error('Enter a valid date (MM/DD/YYYY).')
      await updatePlayerDOB({ dob })
      await readPlayerAgain()
    },
    async email(email: string) {
      await updatePlayerEmail({ email })
    },
    async emailCode(token: string) {
      await confirmPlayerEmail({ token })
      await readPlayerAgain()
    },
    async username(username: string) {
      await updatePlayerUsername({ username }).catch(error => {
        if (error instanceof UnansweredError) throw error
        throw new Error('That username is already taken. Try another.')
      })
      await readPlayerAgain()
    },
    async password(password: string) {
      await createPlayerPassword({ password, re_password: password })
      await readPlayerAgain()
    },
    async referralCode(referral_code: string) {
      const { result, error_message } = await tryCodeRequest(referral_code)
      if (result === 'fail') throw new Error(error_message || "That referral code isn't valid.")
      await queryClient.invalidateQueries({ queryKey: REFERRAL_KEY })
    },
  }
}
