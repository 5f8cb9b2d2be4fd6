/*
 * Shows the two moneyline outcomes of a game as large rows and toggles the pressed one in the
 * slip. The outer component pairs each team with a cell and a holding, while each row reads the
 * player's settings and its own selected state. Until the prices load there are no cells, so the
 * rows already show the teams but are disabled and have a dash for a price.
 */
import type { BoardCell } from '@quorvex/exchange/games'
import type { HoldingTotals } from '@quorvex/exchange/holdings'
import { formatOdds } from '@quorvex/exchange/odds'
import { useSlip } from '@quorvex/exchange/slip'
import { BALANCES, usePlayerSettings } from '@quorvex/frame/player'
import { selectedState } from '@quorvex/platform/selectedState'
import { Icon, radius, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { Pressable } from 'react-native'
import { HoldingDot } from '../../holding/HoldingDot'
import { holdingLabel } from '../../holding/holdingLabel'
import { useSelectCell } from '../selection'
import { nameOf, TeamLogo, TeamMeta, type TeamNameProps, teamsOf } from '../TeamName'
import type { PricedGameProps } from './GameLines'
import { priceColor } from './priceColor'
import { isBlockedForPractice, isSelected } from './tapRules'

/** Two large buttons to bet on the winner, for players who have chosen the simple version of the app. */
export function SimpleOutcomes({ event, game, status, holdings }: PricedGameProps) {
  const selectCell = useSelectCell()
  // The empty object lets this work while the game is loading or has no moneyline, and both cells
  // are then undefined.
  const { a, b } = game?.moneyline ?? {}
  // The empty title of a loading game never reaches the slip, because a row without a cell can't
  // be pressed.
  const contest = {
    marketDescription: 'Moneyline',
    contestTitle: game?.contestTitle ?? '',
    scheduledAt: event.scheduled_datetime,
  }
  return (
    <VStack gap="sm">
      {teamsOf(event, status).map((team, index) => {
        // Teams and cells are matched by position only, so the first team must be the one of side
        // a. The rows of GameLines rely on the same order.
        const cell = index === 0 ? a : b
        return (
          <SimpleOutcome
            key={team.fallback}
            {...team}
            cell={cell}
            holding={cell && holdings[cell.orderContextHash]}
            onPress={picked => selectCell(picked, contest)}
          />
        )
      })}
    </VStack>
  )
}

type SimpleOutcomeProps = TeamNameProps & {
  cell: BoardCell | undefined
  holding: HoldingTotals | undefined
  onPress: (cell: BoardCell) => void
}

function SimpleOutcome({ team, subtitle, cell, holding, onPress }: SimpleOutcomeProps) {
  const { colors } = useTheme().theme
  const { pricePreference, balancePreference } = usePlayerSettings()
  // The selector returns a boolean, so a change of the slip re-renders the row only when its own
  // selection flips.
  const selected = useSlip(({ selections }) => cell !== undefined && isSelected(cell, selections))
  const name = nameOf(team) ?? cell?.title ?? '—'
  // Zero stands for no rank, and the label mentions ranks from 1 up.
  const rank = team?.rank ?? 0

  // The label joins only the parts that exist. A team called Kites with rank 3 and no holding is
  // read as "number 3, Kites", and without a rank as "Kites".
  return (
    <Pressable
      role="button"
      aria-label={[rank >= 1 && `number ${rank}`, name, holding && holdingLabel(holding)]
        .filter(Boolean)
        .join(', ')}
      {...selectedState(selected)}
      disabled={
        !cell || isBlockedForPractice(cell, BALANCES[balancePreference].marketType === 'FREE')
      }
      onPress={() => cell && onPress(cell)}
      style={({ pressed }) => ({
        flexDirection: 'row',
        alignItems: 'center',
        gap: spacing.md,
        minHeight: 56,
        paddingVertical: spacing.sm,
        paddingHorizontal: spacing.md,
        borderRadius: radius.md,
        borderWidth: selected ? 2 : 1,
        borderColor: selected ? colors.primary : colors.border,
        backgroundColor: pressed || selected ? colors.surfaceMuted : colors.surface,
      })}
    >
      {selected && <Icon name="circle-check" color="primary" />}
      <TeamLogo team={team} name={name} size={28} />
      <VStack flex={1} gap="none">
        <Text variant="bodyLarge" numberOfLines={2}>
          {name}
        </Text>
        <TeamMeta rank={rank} subtitle={subtitle} />
      </VStack>
      <HoldingDot holding={holding} />
      <Text
        variant={cell?.price ? 'num' : 'body'}
        color={priceColor(Boolean(cell?.liquid))}
        style={{ fontSize: 22, lineHeight: 28 }}
      >
        {cell ? formatOdds(cell.price, pricePreference, { placeholder: 'Set' }) : '—'}
      </Text>
    </Pressable>
  )
}
