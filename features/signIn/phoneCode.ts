import { APIOverrides, executeAuthStrategy, verifyAuthStrategy } from '@quorvex/api'
import { useAttributionStore } from '@quorvex/frame/attribution'
import { useApi } from '@quorvex/frame/session'
import { NotSentError, useWrite } from '@quorvex/frame/writes'
import { useAuthFlow } from './authFlow'
import { rawPhone } from './identifiers'
import { sendSignInRequest, startSession } from './startSession'

/** The service's id for signing in with a texted code. */
const PHONE_CODE_STRATEGY = '3'

type CodeRequest = { phone: string; referralCode?: string; deviceId: string }

/** Sends the first code. This also signs players up: the service creates an account for an unknown number. */
export function useStartPhone() {
  return useWrite({
    mutationFn: async (typed: { phone: string; referralCode?: string }) => {
      const phone = rawPhone(typed.phone)
      const referralCode = typed.referralCode?.trim() || undefined
      const deviceId = await APIOverrides.getDistinctID()
      const { isNewPlayer, ...session } = await sendCode(
        { phone, referralCode, deviceId },
        'We couldn’t send a code to that number. Check it and try again — some numbers, like VoIP lines, can’t receive texts.',
      )
      const { setSession, ...previous } = useAuthFlow.getState()
      // A new player may have left the code screen while their code was being verified. They have an account
      // by now, but still need to fill in their profile.
      const wasNew = previous.phone === phone && previous.isNewPlayer
      setSession({
        phone,
        referralCode,
        deviceId,
        isNewPlayer: isNewPlayer || wasNew,
        ...session,
      })
    },
    meta: { success: 'Code sent.', errorTitle: "Couldn't send that code" },
  })
}

export function useResendCode() {
  return useWrite({
    mutationFn: async () => {
      const { phone, referralCode, deviceId: storedDeviceId, setSession } = useAuthFlow.getState()
      if (!phone) throw new Error('Enter your phone number again.')
      const deviceId = storedDeviceId ?? (await APIOverrides.getDistinctID())
      // Keep `isNewPlayer` from the first code: the account may exist by now, if the
      // response to a verification was lost.
      const { isNewPlayer: _, ...session } = await sendCode(
        { phone, referralCode, deviceId },
        'We couldn’t resend the code. Try again in a moment.',
      )
      setSession({ deviceId, ...session })
    },
    meta: { success: 'New code sent.', errorTitle: "Couldn't resend the code" },
  })
}

export function useVerifyCode() {
  const api = useApi()
  return useWrite({
    mutationFn: async ({ code }: { code: string }) => {
      const flow = useAuthFlow.getState()
      const { phone, verificationSessionId, authStrategyIdentifierId } = flow
      if (!phone || !verificationSessionId || !authStrategyIdentifierId) {
        throw new Error('Your session expired — enter your phone number again.')
      }
      const deviceId = flow.deviceId ?? (await APIOverrides.getDistinctID())
      const answer = await sendSignInRequest(() =>
        verifyAuthStrategy({
          auth_strategy_identifier_id: authStrategyIdentifierId,
          verification_session_id: verificationSessionId,
          token: code.trim(),
          device_id: deviceId,
        }),
      )
      const isRight = answer.result !== 'fail' && answer.access_token && answer.player_id
      if (!isRight) throw new Error('That code didn’t work. Check it, or send a new one.')
      await startSession(answer, deviceId, api)
    },
    onSuccess: () => useAttributionStore.getState().clear(),
    // The code field shows the error.
    meta: { silent: 'here', endsSession: true },
  })
}

let lastRequest: CodeRequest | undefined

/**
 * Requests a code. Only the latest request counts, because the player may have corrected the number since.
 * Earlier ones throw when their response arrives.
 */
async function sendCode(request: CodeRequest, refusedMessage: string) {
  lastRequest = request
  const { phone, referralCode, deviceId } = request
  const answer = await executeAuthStrategy({
    auth_execution_request: {
      auth_strategy_id: PHONE_CODE_STRATEGY,
      device_id: deviceId,
      source: 'android',
      referral_code: referralCode,
      attributes: [{ attribute: 'phone', value: phone, is_valid: true }],
    },
  })
  if (request !== lastRequest) throw new NotSentError()
  if (answer.result !== 'success' || !answer.verification_session_id)
    throw new Error(refusedMessage)
  return {
    verificationSessionId: answer.verification_session_id,
    authStrategyIdentifierId: answer.auth_strategy_identifier_id,
    isNewPlayer: Boolean(answer.new_player),
  }
}
