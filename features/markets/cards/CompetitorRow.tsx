/*
 * Lays out one competitor beside a cell for each column, and hands a pressed cell back through the
 * one handler that the columns share.
 */
import type { BoardParticipant } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { Crest, HStack } from '@quorvex/ui'
import { View } from 'react-native'
import { CompetitorName } from './CompetitorName'
import { PriceRow } from './prices/PriceRow'

type CompetitorRowProps = {
  competitor: BoardParticipant | undefined
  /** One for each column. */
  cells: (BoardCell | undefined)[]
  onSelect: (cell: BoardCell) => void
}

/** A competitor with a price in each column. */
export function CompetitorRow({ competitor, cells, onSelect }: CompetitorRowProps) {
  // An empty name also becomes the dash, as does a competitor that is undefined.
  const name = competitor?.name || '—'
  // An undefined cell keeps its entry, so later prices stay under their own labels.
  return (
    <PriceRow prices={cells.map(cell => ({ cell, onPress: onSelect }))}>
      <HStack gap="sm">
        <Crest name={name} image={competitor?.image} />
        <View style={{ flex: 1 }}>
          <CompetitorName>{name}</CompetitorName>
        </View>
      </HStack>
    </PriceRow>
  )
}
