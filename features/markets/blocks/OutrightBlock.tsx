/*
 * Lists the participants of a tournament, each with a yes and a no price. Outcomes are first
 * merged into rows by participant; the ids of these rows then go through a hook that holds their
 * order, and each id is looked up again to draw its latest prices. This split lets prices change
 * without moving a row from under the player's finger. Long lists start collapsed.
 */
import type { BoardParticipant } from '@quorvex/api'
import { useStableOrder } from '@quorvex/exchange/board'
import type { BoardCell } from '@quorvex/exchange/games'
import { Button, Card, Crest, HStack, Icon, SectionHeader, useTheme } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'
import { useState } from 'react'
import { Pressable, View } from 'react-native'
import { CompetitorName } from '../cards/CompetitorName'
import { ColumnLabels, PriceRow } from '../cards/prices/PriceRow'
import { type OutrightRow, outrightRows } from './outrightRows'

type OutrightBlockProps = {
  /** The name of the market. */
  description: string
  outcomes: BoardCell[]
  participants?: BoardParticipant[]
  onSelect: (outcome: BoardCell, description: string) => void
  /** The market accepts no new orders. */
  closed?: boolean
  /** The market's page, with this participant selected. */
  hrefFor?: (sideId: string) => Href
}

/**
 * With 30 participants, 12 are shown and the button says "Show all 30". With exactly 12 there is
 * no button.
 */
const MAX_COLLAPSED_ROWS = 12

/** Lists everybody who may win a tournament. The rows keep their order while prices change. */
export function OutrightBlock({
  description,
  outcomes,
  participants = [],
  onSelect,
  closed = false,
  hrefFor,
}: OutrightBlockProps) {
  const [isExpanded, setIsExpanded] = useState(false)
  // Built anew on each render, so it holds the current prices, while the order below holds only
  // ids.
  const rows = new Map(outrightRows(outcomes, participants).map(row => [row.sideId, row]))
  const order = useStableOrder([...rows.keys()])
  const shown = isExpanded ? order : order.slice(0, MAX_COLLAPSED_ROWS)
  // The prices of a closed market can still be pressed, so the press is dropped here. The market's
  // name is added because a row knows only its cells.
  const selectCell = (cell: BoardCell) => {
    if (!closed) onSelect(cell, description)
  }

  return (
    <Card padding="md" gap="sm">
      <SectionHeader title={description} />
      <ColumnLabels labels={['YES', 'NO']} />
      <View>
        {shown.map(sideId => {
          // The kept order may hold an id that the current outcomes no longer have. Nothing is
          // drawn for it then.
          const row = rows.get(sideId)
          return row && <Row key={sideId} {...row} href={hrefFor?.(sideId)} onSelect={selectCell} />
        })}
      </View>
      {order.length > MAX_COLLAPSED_ROWS && (
        <Button
          size="sm"
          variant="secondary"
          title={isExpanded ? 'Show less' : `Show all ${order.length}`}
          onPress={() => setIsExpanded(!isExpanded)}
        />
      )}
    </Card>
  )
}

type RowProps = OutrightRow & { href: Href | undefined; onSelect: (cell: BoardCell) => void }

/**
 * Only the participant is wrapped in the link, not the whole row, so that pressing a price selects
 * it instead of opening the page. Without an href the arrow is left out too.
 */
function Row({ name, image, yes, no, href, onSelect }: RowProps) {
  const { colors } = useTheme().theme
  const participant = (
    <HStack gap="sm">
      <Crest name={name} image={image} />
      <View style={{ flex: 1 }}>
        <CompetitorName>{name}</CompetitorName>
      </View>
      {href && <Icon name="chevron-right" size={16} color="textTertiary" />}
    </HStack>
  )
  // Yes comes before no, to match the column labels above the list.
  return (
    <PriceRow
      style={{ minHeight: 48, paddingVertical: 4, borderTopWidth: 1, borderColor: colors.border }}
      prices={[yes, no].map(cell => ({ cell, onPress: onSelect }))}
    >
      {href ? (
        <Link asChild push href={href}>
          <Pressable>{participant}</Pressable>
        </Link>
      ) : (
        participant
      )}
    </PriceRow>
  )
}
