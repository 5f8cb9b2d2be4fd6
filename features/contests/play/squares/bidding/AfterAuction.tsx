import { Card, Text } from '@quorvex/ui'
import { useState } from 'react'
import { shallow } from 'zustand/shallow'
import { type Board, digitsOf, idOf } from '../board'
import type { Basket } from './basket'

/** Says what became of a player's bids when the auction closes while they look. */
export function AfterAuction({ board, basket }: { board: Board; basket: Basket }) {
  const wanted = useWantedAtClose(board, basket)
  const own = new Set(board.own.map(idOf))
  const missed = wanted.filter(id => !own.has(id))
  if (wanted.length === 0 || !board.hasDigits || !board.isPlayed) return null
  return (
    <Card gap="xs" testID="after-auction">
      <Text variant="bodyMedium">The auction has closed.</Text>
      <Text color="textSecondary">
        {own.size > 0 ? `You bought ${listOf(board, [...own])}.` : 'You bought no square.'}
      </Text>
      {missed.length > 0 && (
        <Text color="warning">
          {`Not bought: ${listOf(board, missed)}. You paid nothing for what you didn’t get.`}
        </Text>
      )}
    </Card>
  )
}

/** The squares in the basket and those with a sealed bid, as they were when the auction closed. */
function useWantedAtClose({ isOpen, bids }: Board, basket: Basket): string[] {
  const wanted = [...new Set([...basket.keys(), ...bids.keys()])]
  const [last, setLast] = useState({ isOpen, wanted, atClose: [] as string[] })
  if (isOpen && !(last.isOpen && shallow(last.wanted, wanted))) {
    setLast({ isOpen, wanted, atClose: [] })
  }
  if (!isOpen && last.isOpen) setLast({ ...last, isOpen, atClose: last.wanted })
  return last.atClose
}

function listOf({ byId }: Board, ids: string[]): string {
  return ids.flatMap(id => digitsOf(byId.get(id) ?? {})).join(', ')
}
