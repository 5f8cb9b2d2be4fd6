/*
 * Works out who hears of the player's trades from two reads, the sharing setting and the groups,
 * and merges their loading and error states.
 */
import { useSettingRows } from '@quorvex/frame/player'
import { useSharingGroups } from '../groups/sharing'

/** Who hears of the player's trades, as long as a trade isn't hidden by itself. */
type Audience = 'everyone' | 'network' | 'groups' | 'nobody'

export function useTradeAudience() {
  const settings = useSettingRows()
  const groups = useSharingGroups()
  const choice = settings.rows.find(({ name }) => name === 'share_orders')?.value
  const isShared = groups.data?.some(({ share_activity }) => share_activity) ?? false
  const among: Audience = isShared ? 'groups' : 'nobody'
  // Groups count only under 'private', where one that shares activity is enough for 'groups'. A
  // missing or unknown setting gives 'network'.
  const audience: Audience =
    choice === 'public' ? 'everyone' : choice === 'private' ? among : 'network'
  const reads = [settings, groups]
  return {
    audience,
    isLoading: reads.some(({ isLoading }) => isLoading),
    isLoadingError: reads.some(({ isLoadingError }) => isLoadingError),
    refetch: () => Promise.all(reads.map(({ refetch }) => refetch())),
  }
}
