/*
 * Draws one auction item as a list row: its name, the bid line worded by `formatHighBid`, and
 * badges for seed and status. It keeps no state, so the caller decides who leads and whether a
 * press does anything.
 */
import type { CalcuttaItem } from '@quorvex/api'
import { Badge, type BadgeProps, HStack, ListRow, useTheme } from '@quorvex/ui'
import { type BidTerms, formatHighBid } from './bids'

/**
 * The value type includes undefined, so a lookup with an unlisted status has to be handled: the
 * row then shows "Pending".
 */
const STATUSES: Record<string, BadgeProps | undefined> = {
  active: { label: 'Open', tone: 'positive' },
  sold: { label: 'Sold', tone: 'info' },
  eliminated: { label: 'Out', tone: 'negative' },
}

type ItemRowProps = {
  item: CalcuttaItem
  terms: BidTerms
  /** Whether the player holds the highest bid. */
  isLeading: boolean
  /** When omitted, the player can't bid on the item. */
  onPress?: () => void
}

export function ItemRow({ item, terms, isLeading, onPress }: ItemRowProps) {
  // A missing status also ends up as "Pending", and a missing name as the item's id.
  const { calcutta_auction_item_id: id, item_name, seed, status = '' } = item
  const { colors } = useTheme().theme
  return (
    <ListRow
      title={item_name ?? `Item ${id}`}
      subtitle={formatHighBid(item, terms, isLeading)}
      highlighted={isLeading}
      disabled={!onPress}
      onPress={onPress}
      trailing={
        <HStack gap="xs">
          {seed ? <Badge label={`#${seed}`} /> : null}
          <Badge {...(STATUSES[status] ?? { label: 'Pending' })} />
        </HStack>
      }
      style={{ backgroundColor: colors.surface }}
      testID={`calcutta-item-${id}`}
    />
  )
}
