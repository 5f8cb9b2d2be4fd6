import {
  type CurrentPlayer,
  confirmPlayerEmail,
  createPlayerPassword,
  tryCodeRequest,
  UnansweredError,
  updatePlayerDOB,
  updatePlayerEmail,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { type Change, thenMark } from '@quorvex/frame/freshness'
import { meQuery } from '@quorvex/frame/player'
import { dobToISO, takenUsername } from '@quorvex/frame/profileRules'
import { useQueryClient } from '@tanstack/react-query'
import { useRef } from 'react'

/** What each step of the wizard sends. A refusal rejects with the words to show. */
export function useSaveProfile() {
  const queryClient = useQueryClient()
  const changing = <Answer>(change: Change, sent: Promise<Answer>) =>
    thenMark(queryClient, change, sent)
  const unheard = useRef(new Set<string>())
  /** The service takes it only once: after a lost answer the profile, read anew, tells whether it did. */
  const changingOnce = async (
    what: string,
    sent: Promise<unknown>,
    isTaken: (player: CurrentPlayer) => boolean | undefined,
  ) => {
    try {
      await changing('profile', sent)
    } catch (failure) {
      if (failure instanceof UnansweredError) unheard.current.add(what)
      const profile = queryClient.getQueryData<{ player: CurrentPlayer }>(meQuery.queryKey)
      if (!unheard.current.has(what) || !profile || !isTaken(profile.player)) throw failure
    }
  }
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
    async emailCode(email: string, token: string) {
      const sent = confirmPlayerEmail({ token })
      const isConfirmed = (player: CurrentPlayer) =>
        player.verified && player.email?.toLowerCase() === email.toLowerCase()
      await changingOnce(email, sent, isConfirmed)
    },
    async username(username: string) {
      await changing('profile', updatePlayerUsername({ username }).catch(takenUsername))
    },
    async password(password: string) {
      const sent = createPlayerPassword({ password, re_password: password })
      // Of several, nobody knows which it was.
      const isSet = (player: CurrentPlayer) => !player.no_password && unheard.current.size === 1
      await changingOnce(password, sent, isSet)
    },
    async referralCode(referral_code: string) {
      const trial = await changing('reward', tryCodeRequest(referral_code))
      if (trial.result !== 'fail') return
      throw new Error(trial.error_message || "That referral code isn't valid.")
    },
  }
}
