/*
 * Draws the button for one outcome, with its name, price and the money available. Whether it's
 * selected comes from the slip and the odds format from the player's settings, so neither is kept
 * here. Price and available amount are looked at separately, and each has its own text for when
 * it's zero. A closed market changes these texts but not the press, which goes to onPress
 * regardless.
 */
import type { BoardParticipant } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import type { HoldingTotals } from '@quorvex/exchange/holdings'
import { formatWholeDollars } from '@quorvex/exchange/money'
import { formatOdds } from '@quorvex/exchange/odds'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { useSlip } from '@quorvex/exchange/slip'
import { usePlayerSettings } from '@quorvex/frame/player'
import { selectedState } from '@quorvex/platform/selectedState'
import {
  Badge,
  Crest,
  HStack,
  radius,
  spacing,
  Text,
  typography,
  useBreakpoint,
  useTheme,
} from '@quorvex/ui'
import { Pressable } from 'react-native'
import { offerLabel } from '../cards/prices/offerLabel'
import { priceColor } from '../cards/prices/priceColor'
import { isSelected } from '../cards/prices/tapRules'
import { HoldingDot } from '../holding/HoldingDot'
import { outcomeStyle } from './outcomeStyle'

type OutcomeButtonProps = {
  outcome: BoardCell
  /**
   * Already chosen by the caller: a competitor's name, or the outcome's title without its line. It
   * also names the crest if the competitor has no name.
   */
  name: string
  /** The competitor whose logo is shown. */
  competitor: BoardParticipant | undefined
  /** The outcome's own line, if the sides have different ones. */
  line?: string
  /**
   * Turns the placeholder for a missing price from "Set" into "—", and the text for missing depth
   * into "Market closed". It doesn't disable the button.
   */
  closed: boolean
  /**
   * Undefined when the player has nothing under this outcome's exact key, so a position at another
   * line leaves no dot here.
   */
  holding: HoldingTotals | undefined
  onPress: () => void
}

/** A large button for one outcome of a market. Never disabled: if nobody has made an offer, the player can. */
export function OutcomeButton({
  outcome,
  name,
  competitor,
  line,
  closed,
  holding,
  onPress,
}: OutcomeButtonProps) {
  const { theme } = useTheme()
  const { isMobile } = useBreakpoint()
  const { pricePreference } = usePlayerSettings()
  // Derived from the slip's selections, so removing the outcome there also clears the highlight
  // here.
  const selected = useSlip(({ selections }) => isSelected(outcome, selections))
  // A price of 0 means that there is none to show. The text then gets a smaller variant but keeps
  // the line height of the large number, so that a button without a price is as tall as its
  // neighbour.
  const { price, available, liquid, orderContextHash } = outcome
  // Teams and athletes get a crest even without an image, drawn from their name. Other kinds of
  // sides, such as over and under, get one only if a competitor with an image was passed in.
  const isCompetitor = ['team', 'athlete'].includes(parseOutcomeKey(orderContextHash).sideType)

  // The buttons start at a width of 140 and grow to share the row, wrapping when they don't fit.
  // The style for the outcome is spread last, so it wins over the values before it.
  return (
    <Pressable
      role="button"
      aria-label={offerLabel(outcome, holding)}
      {...selectedState(selected)}
      onPress={onPress}
      style={{
        flexGrow: 1,
        flexBasis: 140,
        alignItems: 'center',
        justifyContent: 'center',
        gap: spacing.xs,
        padding: spacing.md,
        borderRadius: radius.md,
        ...outcomeStyle(theme, outcome, selected),
      }}
    >
      {(competitor?.image || isCompetitor) && (
        <Crest
          name={competitor?.name || name}
          image={competitor?.image}
          size={isMobile ? 28 : 36}
        />
      )}
      {/* Grows to fill the button, so that the prices of both sides are level. */}
      <HStack gap="xs" style={{ flexGrow: 1 }}>
        <Text
          variant="bodyMedium"
          align="center"
          numberOfLines={4}
          adjustsFontSizeToFit
          minimumFontScale={0.7}
          style={{ flexShrink: 1 }}
        >
          {name}
        </Text>
        <HoldingDot holding={holding} />
      </HStack>
      {line && (
        // Without a background of its own, the text would have too little contrast.
        <Badge size="sm" label={line} style={{ backgroundColor: theme.colors.surface }} />
      )}
      <Text
        variant={price > 0 ? 'numLg' : 'bodyLarge'}
        color={priceColor(selected || liquid)}
        style={{ lineHeight: typography.numLg.lineHeight }}
      >
        {formatOdds(price, pricePreference, { placeholder: closed ? '—' : 'Set' })}
      </Text>
      <Text variant="caption" color="textSecondary" align="center">
        {available > 0
          ? `${formatWholeDollars(available)} available`
          : closed
            ? 'Market closed'
            : 'No depth — set a price'}
      </Text>
    </Pressable>
  )
}
