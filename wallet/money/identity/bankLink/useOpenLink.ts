import { useWalletAccounts } from '@quorvex/frame/player'
import { useEffect } from 'react'
import { placeholderOf } from './linkedBank'

const LOOK_AGAIN_MS = 4_000
const GIVE_UP_MS = 300_000

/**
 * For pages that show the player's accounts. Their bank's page may still be open from before the app
 * was loaded anew, and nobody tells when they are done there.
 */
export function useOpenLink({ isWatched = true } = {}) {
  const { data, refetch } = useWalletAccounts()
  const isAtBank = isWatched && placeholderOf(data)?.status === 'redirect'
  useEffect(() => {
    if (!isAtBank) return
    const looks = setInterval(() => void refetch({ cancelRefetch: false }), LOOK_AGAIN_MS)
    const patience = setTimeout(() => clearInterval(looks), GIVE_UP_MS)
    return () => {
      clearInterval(looks)
      clearTimeout(patience)
    }
  }, [isAtBank, refetch])
}
