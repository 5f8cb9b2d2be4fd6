import {
  confirmPlayerEmail,
  createPlayerPassword,
  tryCodeRequest,
  updatePlayerDOB,
  updatePlayerEmail,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { type Change, thenMark } from '@quorvex/frame/freshness'
import { dobToISO, takenUsername } from '@quorvex/frame/profileRules'
import { useQueryClient } from '@tanstack/react-query'

/** What each step of the wizard sends. A refusal rejects with the words to show. */
export function useSaveProfile() {
  const queryClient = useQueryClient()
  const changing = <Answer>(change: Change, sent: Promise<Answer>) =>
    thenMark(queryClient, change, sent)
  return {
    async name(first_name: string, last_name: string) {
      await changing('profile', updatePlayerName({ first_name, last_name }))
    },
    async dob(typed: string) {
      const dob = dobToISO(typed)
      if (!dob) throw new Error('Enter a valid date (MM/DD/YYYY).')
      await changing('profile', updatePlayerDOB({ dob }))
    },
    async email(email: string) {
      await updatePlayerEmail({ email })
    },
    async emailCode(token: string) {
      await changing('profile', confirmPlayerEmail({ token }))
    },
    async username(username: string) {
      await changing('profile', updatePlayerUsername({ username }).catch(takenUsername))
    },
    async password(password: string) {
      await changing('profile', createPlayerPassword({ password, re_password: password }))
    },
    async referralCode(referral_code: string) {
      const trial = await changing('reward', tryCodeRequest(referral_code))
      if (trial.result !== 'fail') return
      throw new Error(trial.error_message || "That referral code isn't valid.")
    },
  }
}
