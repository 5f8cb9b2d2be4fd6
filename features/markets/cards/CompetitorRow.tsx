import type { BoardParticipant } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { Crest, HStack, Text } from '@quorvex/ui'
import { PriceRow } from './prices/PriceRow'

type CompetitorRowProps = {
  competitor: BoardParticipant | undefined
  /** One for each column. */
  cells: (BoardCell | undefined)[]
  onSelect: (cell: BoardCell) => void
}

/** A competitor with a price in each column. */
export function CompetitorRow({ competitor, cells, onSelect }: CompetitorRowProps) {
  const name = competitor?.name || '—'
  return (
    <PriceRow prices={cells.map(cell => ({ cell, onPress: onSelect }))}>
      <HStack gap="sm">
        <Crest name={name} image={competitor?.image} />
        <Text variant="bodyMedium" numberOfLines={2} style={{ flex: 1, lineHeight: 19 }}>
          {name}
        </Text>
      </HStack>
    </PriceRow>
  )
}
