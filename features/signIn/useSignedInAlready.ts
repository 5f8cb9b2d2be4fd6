import { useApi } from '@quorvex/frame/session'
import { useNavigation } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

/**
 * The browser's "Back", old links and a sign-in in another tab bring signed-in players to these forms
 * too: they go on. Who signs in with the form itself is led on by it.
 */
export function useSignedInAlready(
  goOn: () => void,
  signingIn?: { isPending: boolean; isSuccess: boolean },
) {
  const { authenticated } = useApi()
  const navigation = useNavigation()
  const leave = useEffectEvent(() => {
    const isOwn = signingIn?.isPending || signingIn?.isSuccess
    // Another form may stand above this one.
    if (!isOwn && navigation.isFocused()) goOn()
  })
  useEffect(() => {
    if (authenticated) leave()
  }, [authenticated])
}
