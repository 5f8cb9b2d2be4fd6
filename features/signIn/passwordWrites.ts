/*
 * Provides the writes for signing in with a password, requesting a reset code and setting a new
 * password. Input that can be rejected locally throws before the request is sent. Only signing in
 * goes on to start a session.
 */
import { APIOverrides, authLogin, resetPasswordWithCode, sendPasswordResetCode } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { identifierAttribute, identifierValue, resetChannel } from './identifiers'
import { sendSignInRequest, startSession } from './startSession'

export function useSignIn() {
  const api = useApi()
  return useWrite({
    mutationFn: async ({ identifier, password }: { identifier: string; password: string }) => {
      // Fetched first, so if it fails, the password isn't sent.
      const deviceId = await APIOverrides.getDistinctID()
      const answer = await sendSignInRequest(() =>
        authLogin(
          { attribute: identifierAttribute(identifier) },
          { value: identifierValue(identifier), password },
        ),
      )
      // A success without an access token or a player ID is treated as a refusal, so
      // `startSession` isn't reached without them.
      const isRight = answer.result === 'success' && answer.access_token && answer.player_id
      if (!isRight) throw new Error(answer.message || 'That username or password didn’t work.')
      await startSession(answer, deviceId, api)
    },
    meta: {
      success: 'Signed in.',
      errorTitle: "Couldn't sign you in",
      endsSession: true,
    },
  })
}

export function useSendResetCode() {
  return useWrite({
    mutationFn: async ({ identifier }: { identifier: string }) => {
      const channel = resetChannel(identifier)
      if (!channel) throw new Error('Enter the email address or phone number on your account.')
      await sendPasswordResetCode(channel, identifierValue(identifier))
      // "(555) 123-4567" is sent as "5551234567" but returned as typed, apart from spaces around
      // it.
      return { channel, value: identifier.trim() }
    },
    meta: { errorTitle: "Couldn't send a reset code" },
  })
}

type NewPassword = { code: string; password: string; confirm: string }

export function useResetPassword() {
  return useWrite({
    mutationFn: async ({ code, password, confirm }: NewPassword) => {
      // Compared before the request, so a typing mistake doesn't reach the service. Only the code
      // is trimmed, because spaces in a password count.
      if (password !== confirm) throw new Error('Those passwords don’t match.')
      await resetPasswordWithCode(code.trim(), password, confirm)
      return true
    },
    shownIn: 'whether your new password works',
    meta: { success: 'Password updated.', errorTitle: "Couldn't reset your password" },
  })
}
