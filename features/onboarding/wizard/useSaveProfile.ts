import {
  confirmPlayerEmail,
  createPlayerPassword,
  getMyReferral,
  type PromoTrial,
  tryCodeRequest,
  updatePlayerDOB,
  updatePlayerEmail,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { markChanged } from '@quorvex/frame/freshness'
import { useEditMe } from '@quorvex/frame/player'
import { dobToISO, takenUsername } from '@quorvex/frame/profileRules'
import { sendOrFind } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'

/** What each step of the wizard sends. A refusal rejects with the words to show. */
export function useSaveProfile() {
  const queryClient = useQueryClient()
  const editMe = useEditMe()
  return {
    name: (first_name: string, last_name: string) =>
      editMe(
        () => updatePlayerName({ first_name, last_name }),
        player => player.first_name === first_name && player.last_name === last_name,
      ),
    async dob(typed: string) {
      const dob = dobToISO(typed)
      if (!dob) throw new Error('Enter a valid date (MM/DD/YYYY).')
      await editMe(
        () => updatePlayerDOB({ dob }),
        player => player.dob?.startsWith(dob) === true,
      )
    },
    async email(email: string) {
      await updatePlayerEmail({ email })
    },
    emailCode: (token: string) =>
      editMe(
        () => confirmPlayerEmail({ token }),
        player => player.verified === true,
      ),
    username: (username: string) =>
      editMe(
        () => updatePlayerUsername({ username }).catch(takenUsername),
        player => player.username === username,
      ),
    password: (password: string) =>
      editMe(
        () => createPlayerPassword({ password, re_password: password }),
        player => !player.no_password,
      ),
    async referralCode(referral_code: string) {
      const { result, error_message } = await sendOrFind<PromoTrial>(
        () => tryCodeRequest(referral_code),
        async () => {
          const applied = (await getMyReferral())?.referral_code
          const isApplied = applied?.toLowerCase() === referral_code.toLowerCase()
          return isApplied ? { result: 'success' } : undefined
        },
      )
      if (result === 'fail') throw new Error(error_message || "That referral code isn't valid.")
      await markChanged(queryClient, 'reward')
    },
  }
}
