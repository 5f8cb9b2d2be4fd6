import { Card, Text } from '@quorvex/ui'
import { useState } from 'react'
import { shallow } from 'zustand/shallow'
import { type Board, digitsOf, idOf } from '../board'
import type { Basket } from './basket'

/** Says what became of a player's bids when the auction closes while they look. */
export function AfterAuction({ board, basket }: { board: Board; basket: Basket }) {
  const { wanted, bought } = useAtClose(board, basket)
  const missed = wanted.filter(id => !bought.includes(id))
  if (wanted.length === 0 || !board.hasDigits || !board.isPlayed) return null
  return (
    <Card gap="xs" testID="after-auction">
      <Text variant="bodyMedium">The auction has closed.</Text>
      <Text color="textSecondary">
        {bought.length > 0 ? `You bought ${listOf(board, bought)}.` : 'You bought no square.'}
      </Text>
      {missed.length > 0 && (
        <Text color="warning">
          {`Not bought: ${listOf(board, missed)}. You paid nothing for what you didn’t get.`}
        </Text>
      )}
    </Card>
  )
}

type AtClose = { wanted: string[]; bought: string[] }

const NOTHING: AtClose = { wanted: [], bought: [] }

/**
 * The squares in the basket and those with a sealed bid, as they were when the auction closed, and what
 * the player held then. Squares may be resold since.
 */
function useAtClose({ isOpen, bids, own }: Board, basket: Basket): AtClose {
  const wanted = [...new Set([...basket.keys(), ...bids.keys()])]
  const [last, setLast] = useState({ isOpen, wanted, atClose: NOTHING })
  if (isOpen && !(last.isOpen && shallow(last.wanted, wanted))) {
    setLast({ isOpen, wanted, atClose: NOTHING })
  }
  if (!isOpen && last.isOpen) {
    setLast({ ...last, isOpen, atClose: { wanted: last.wanted, bought: own.map(idOf) } })
  }
  return last.atClose
}

function listOf({ byId }: Board, ids: string[]): string {
  return ids.flatMap(id => digitsOf(byId.get(id) ?? {})).join(', ')
}
