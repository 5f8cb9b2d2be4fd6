import { APIOverrides } from '@quorvex/api'
import { releaseDevice } from '@quorvex/frame/push'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { useAuthFlow } from './authFlow'

export function useSignOut() {
  const { end, refresh } = useApi()
  return useWrite({
    mutationFn: async () => {
      // First, though without its answer: the service lets go of the device only for the player who is signed in on it.
      await releaseDevice()
      // Whoever closes the app now has signed out: to draw it anew for nobody takes a while.
      await APIOverrides.logoutApp()
      useAuthFlow.getState().reset()
      end()
      // Signed out stands, whether or not the next visitor's session can start already.
      await refresh().catch(() => undefined)
    },
    meta: { success: 'Signed out.', endsSession: true },
  })
}
