import {
  type CurrentPlayer,
  confirmPlayerEmail,
  createPlayerPassword,
  isInputRefused,
  tryCodeRequest,
  UnansweredError,
  updatePlayerDOB,
  updatePlayerEmail,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { type Change, invalidateAfterWrite } from '@quorvex/frame/freshness'
import { meQuery, useMyReferral } from '@quorvex/frame/player'
import { dobToISO, explainTakenUsername } from '@quorvex/frame/profileRules'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useRef } from 'react'

/** Has a function for each wizard step that saves it. If the service refuses, it throws the message to show. */
export function useSaveProfile() {
  const queryClient = useQueryClient()
  const { refetch: refetchReferral } = useMyReferral()
  const sendEmailCode = useSendSingleUseCode('profile')
  const sendReferralCode = useSendSingleUseCode('reward')
  /**
   * The passwords that the player may have now; undefined means none. If a request gets no response, it's
   * unknown whether it has changed the password. Then both the new and the previous one are listed.
   */
  const possiblePasswords = useRef<(string | undefined)[]>([undefined])
  return {
    async name(names: { first_name: string; last_name: string }) {
      await updatePlayerName(names)
    },
    async dob(typed: string) {
      const dob = dobToISO(typed)
      if (!dob) throw new Error('Enter a valid date (MM/DD/YYYY).')
      await updatePlayerDOB({ dob })
    },
    async email(email: string) {
      await updatePlayerEmail({ email })
    },
    emailCode: (email: string, token: string) =>
      sendEmailCode(email, confirmPlayerEmail({ token }), () => {
        const player = playerIn(queryClient)
        return player?.verified && equalsIgnoreCase(player.email, email)
      }),
    async username(username: string) {
      await updatePlayerUsername({ username }).catch(explainTakenUsername)
    },
    /**
     * Sets the player's first password. If they have already set one in this wizard, replaces it, for which
     * the service requires the previous password.
     */
    async password(password: string) {
      const known = possiblePasswords.current
      if (known.length === 1 && known[0] === password) return
      let refusal: unknown
      for (const current_password of known) {
        try {
          await createPlayerPassword({ password, re_password: password, current_password })
          possiblePasswords.current = [password]
          return
        } catch (failure) {
          if (failure instanceof UnansweredError) {
            possiblePasswords.current = [...new Set([password, ...known])]
          }
          // If the service refused the current password, try the next one. Other errors have another cause.
          if (!isInputRefused(failure)) throw failure
          refusal = failure
        }
      }
      throw refusal
    },
    referralCode: (code: string) =>
      sendReferralCode(code, tryReferralCode(code), async () =>
        equalsIgnoreCase((await refetchReferral()).data?.referral_code, code),
      ),
  }
}

/**
 * For codes that the service accepts only once. If a request fails, refetches the player's data, which shows
 * whether this request or an earlier, identical one was successful.
 */
function useSendSingleUseCode(change: Change) {
  const queryClient = useQueryClient()
  /**
   * The e-mail addresses or referral codes that the service has accepted, or may
   * have accepted without a response.
   */
  const sentBefore = useRef(new Set<string>())
  return async (
    subject: string,
    request: Promise<unknown>,
    wasAccepted: () => boolean | undefined | Promise<boolean>,
  ) => {
    try {
      await request
      sentBefore.current.add(subject)
    } catch (failure) {
      if (failure instanceof UnansweredError) sentBefore.current.add(subject)
      await invalidateAfterWrite(queryClient, change)
      if (!sentBefore.current.has(subject) || !(await wasAccepted())) throw failure
    }
  }
}

async function tryReferralCode(code: string) {
  const { result, error_message } = await tryCodeRequest(code)
  if (result === 'fail') throw new Error(error_message || "That referral code isn't valid.")
}

function playerIn(queryClient: QueryClient) {
  return queryClient.getQueryData<{ player: CurrentPlayer }>(meQuery.queryKey)?.player
}

export function equalsIgnoreCase(one: string | undefined, other: string) {
  return one?.toLowerCase() === other.toLowerCase()
}
