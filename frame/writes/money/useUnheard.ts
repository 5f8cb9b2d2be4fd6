import { useApi } from '@quorvex/frame/session'
import { useEffect, useState } from 'react'
import type { MoneyWriteName, OpenWrite } from './moneyWrite'
import { openWritesOf, whenChanged } from './openWrites'

/** What this player has sent of a kind and not heard of yet, also in another tab or before a reload. */
export function useUnheard(name: MoneyWriteName): OpenWrite[] {
  const { playerId } = useApi()
  const [writes, setWrites] = useState<OpenWrite[]>([])
  useEffect(() => {
    const read = async () => {
      const open = await openWritesOf(playerId)
      setWrites(open.filter(({ kind, isUndecided }) => kind === name && !isUndecided))
    }
    void read()
    return whenChanged(() => void read())
  }, [playerId, name])
  return writes
}
