/*
 * Lists the swatches that explain the grid's colours, leaving out those that the board's state
 * rules out. Each entry is either a description of a swatch or false, and LegendEntry draws the
 * ones that remain.
 */
import { HStack, Text, useTheme } from '@quorvex/ui'
import { View } from 'react-native'
import type { Board } from '../board'

type Entry = { label: string; color: string; outline?: string; dot?: boolean }

/** Explains the cells' colours and marks that can appear in the board's current state. */
export function Legend({ board }: { board: Board }) {
  const { colors, cat } = useTheme().theme
  const { isOpen, isSealed, isTrading, live } = board
  // Conditions that don't hold leave false in the list, which renders nothing. An open sealed
  // auction drops "You were outbid" and gains "Someone has bid". Labels double as React keys, so
  // they must differ from each other.
  const entries: (Entry | false)[] = [
    { label: 'Yours', color: colors.primary },
    isOpen &&
      !isSealed && { label: 'You were outbid', color: colors.surface, outline: colors.negative },
    { label: 'Taken', color: colors.surfaceMuted },
    { label: 'Available', color: colors.surface },
    { label: 'Won a period', color: colors.surface, outline: colors.warning },
    live?.square_v2_id !== undefined && {
      label: live.status === 'active' ? 'In the money now' : 'Took the last period',
      color: colors.surface,
      outline: colors.info,
    },
    isOpen && isSealed && { label: 'Someone has bid', color: cat.squares.base, dot: true },
    isTrading && { label: 'For sale', color: colors.warning, dot: true },
    isTrading && { label: 'Has a bid', color: colors.info, dot: true },
  ]
  return (
    <HStack style={{ flexWrap: 'wrap', columnGap: 14, rowGap: 6 }}>
      {entries.map(entry => entry && <LegendEntry key={entry.label} {...entry} />)}
    </HStack>
  )
}

/**
 * Dots are 8 wide and round like the marks on the cells, while the other swatches are 12 with
 * slight corners. An outline is drawn 2 thick, as on a cell. A dot without one takes its own
 * colour as its border, so no ring shows.
 */
function LegendEntry({ label, color, outline, dot = false }: Entry) {
  const { colors } = useTheme().theme
  const side = dot ? 8 : 12
  return (
    <HStack gap="xs">
      <View
        style={{
          width: side,
          height: side,
          borderRadius: dot ? 4 : 2,
          backgroundColor: color,
          borderWidth: outline ? 2 : 1,
          borderColor: outline ?? (dot ? color : colors.border),
        }}
      />
      <Text variant="caption" color="textSecondary">
        {label}
      </Text>
    </HStack>
  )
}
