import { APIOverrides } from '@quorvex/api'
import { releaseDevice } from '@quorvex/frame/push'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { useAuthFlow } from './authFlow'

export function useSignOut() {
  const { endSession, refresh } = useApi()
  return useWrite({
    mutationFn: async () => {
      // Must come first: unregistering the device for push notifications needs the player's access token.
      await releaseDevice()
      // Clear the session before re-rendering: the user may close the app right after pressing "Sign out".
      await APIOverrides.logoutApp()
      useAuthFlow.getState().reset()
      endSession()
      // The player is signed out even if the session for visitors can't start yet.
      await refresh().catch(() => undefined)
    },
    meta: { success: 'Signed out.', endsSession: true },
  })
}
