import {
  type CurrentPlayer,
  confirmPlayerEmail,
  createPlayerPassword,
  isVerdict,
  tryCodeRequest,
  UnansweredError,
  updatePlayerDOB,
  updatePlayerEmail,
  updatePlayerName,
  updatePlayerUsername,
} from '@quorvex/api'
import { type Change, markChanged } from '@quorvex/frame/freshness'
import { meQuery, useMyReferral } from '@quorvex/frame/player'
import { dobToISO, takenUsername } from '@quorvex/frame/profileRules'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useRef } from 'react'

/** What each step of the wizard sends. A refusal rejects with the words to show. */
export function useSaveProfile() {
  const queryClient = useQueryClient()
  const { refetch: readReferral } = useMyReferral()
  const sendEmailCode = useSendOnce('profile')
  const sendReferralCode = useSendOnce('reward')
  /** Those that may be the player's: after an unheard answer, the one before it may still be. */
  const passwords = useRef<(string | undefined)[]>([undefined])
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
        return player?.verified && isSameText(player.email, email)
      }),
    async username(username: string) {
      await updatePlayerUsername({ username }).catch(takenUsername)
    },
    /** The first one, or another in its place, which takes the one before as proof. */
    async password(password: string) {
      const known = passwords.current
      if (known.length === 1 && known[0] === password) return
      let refusal: unknown
      for (const current_password of known) {
        try {
          await createPlayerPassword({ password, re_password: password, current_password })
          passwords.current = [password]
          return
        } catch (failure) {
          if (failure instanceof UnansweredError) {
            passwords.current = [...new Set([password, ...known])]
          }
          // Another proof may do, unless it wasn't about that.
          if (!isVerdict(failure)) throw failure
          refusal = failure
        }
      }
      throw refusal
    },
    referralCode: (code: string) =>
      sendReferralCode(code, tryReferralCode(code), async () =>
        isSameText((await readReferral()).data?.referral_code, code),
      ),
  }
}

/**
 * For what the service takes only once. Sent again, it is refused: the player's record, read anew, then tells
 * whether it has been taken.
 */
function useSendOnce(change: Change) {
  const queryClient = useQueryClient()
  /** All that the service has taken, or may have taken unheard. */
  const tried = useRef(new Set<string>())
  return async (
    what: string,
    sent: Promise<unknown>,
    isTaken: () => boolean | undefined | Promise<boolean>,
  ) => {
    try {
      await sent
      tried.current.add(what)
    } catch (failure) {
      if (failure instanceof UnansweredError) tried.current.add(what)
      await markChanged(queryClient, change)
      if (!tried.current.has(what) || !(await isTaken())) throw failure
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

export function isSameText(one: string | undefined, other: string) {
  return one?.toLowerCase() === other.toLowerCase()
}
