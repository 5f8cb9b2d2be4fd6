/*
 * Draws one market of a game as a card: a header, a button for each outcome, a bar with the spread
 * and the player's position. The contest is read from the first outcome's key, and its holdings
 * are then looked up by outcome key, for single buttons as well as for the total in the footer.
 * The market's line is shown once in the header, and again on the buttons when the outcomes have
 * different lines. The card keeps no state: a press goes to onSelect with the outcome and the
 * market's name.
 */
import type { BoardParticipant } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { useGameHoldings } from '@quorvex/exchange/holdings'
import { formatWholeDollars } from '@quorvex/exchange/money'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { Card, HStack, Icon, spacing, Text, VStack } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'
import { Pressable, View } from 'react-native'
import { HoldingFooter } from '../holding/HoldingFooter'
import { ImpliedBar } from './ImpliedBar'
import { formatMarketLine, hasDifferentLines, titleWithoutLine } from './marketLine'
import { OutcomeButton } from './OutcomeButton'
import { sumHoldings } from './sumHoldings'

type MarketBlockProps = {
  /** The name of the market. */
  description: string
  /**
   * These have to belong to one contest, because only the first one's key decides which holdings
   * are loaded. The spread bar needs exactly two of them.
   */
  outcomes: BoardCell[]
  participants?: BoardParticipant[]
  /**
   * Also called for a closed market, since the buttons stay pressable; the caller decides what a
   * press does then.
   */
  onSelect: (outcome: BoardCell, description: string) => void
  /** The market accepts no new orders. */
  closed?: boolean
  /** The page with the market's order book. */
  href?: Href
}

/** A market of a game, with the prices of its outcomes, their spread, and the player's position. */
export function MarketBlock({
  description,
  outcomes,
  participants = [],
  onSelect,
  closed = false,
  href,
}: MarketBlockProps) {
  const [first, second] = outcomes
  // Hooks must run in the same order on every render, so this comes before the return for an empty
  // list and has to cope with a missing first outcome.
  const { contestId } = parseOutcomeKey(first?.orderContextHash ?? '')
  const { byHash } = useGameHoldings(contestId)
  if (!first) return null

  // With -3.5 and 3.5 the header says "±3.5" and each button adds its own label. With 44.5 on both
  // sides the header's "44.5" is enough.
  const showLines = hasDifferentLines(outcomes)
  // Keeps the order of outcomes, so that an index fits both lists. An outcome without a matching
  // participant gives undefined, which counts as one value in the set below: two unmatched
  // outcomes fall back to their titles, while a single one among named competitors takes its title
  // alone.
  const competitors = outcomes.map(({ orderContextHash }) => {
    const { sideId } = parseOutcomeKey(orderContextHash)
    return participants.find(({ id }) => String(id) === sideId)
  })
  // "Yes" and "no" on the same competitor would get the same name. Show the outcomes' own titles then.
  const haveDistinctNames = new Set(competitors).size === outcomes.length
  return (
    <Card padding="md" gap="md">
      <BlockHeader description={description} outcomes={outcomes} closed={closed} href={href} />
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm }}>
        {outcomes.map((outcome, index) => (
          <OutcomeButton
            key={outcome.orderContextHash}
            outcome={outcome}
            name={(haveDistinctNames && competitors[index]?.name) || titleWithoutLine(outcome)}
            competitor={competitors[index]}
            line={showLines ? outcome.label : undefined}
            closed={closed}
            holding={byHash[outcome.orderContextHash]}
            onPress={() => onSelect(outcome, description)}
          />
        ))}
      </View>
      {second && outcomes.length === 2 && <ImpliedBar a={first} b={second} />}
      <HoldingFooter
        holding={sumHoldings(outcomes, byHash)}
        eventId={contestId}
        label={`Your position · ${description}`}
      />
    </Card>
  )
}

type BlockHeaderProps = Pick<MarketBlockProps, 'description' | 'outcomes' | 'closed' | 'href'>

function BlockHeader({ description, outcomes, closed, href }: BlockHeaderProps) {
  // Adds up what is offered on every outcome: 250 and 100 give 350. An amount above zero is shown
  // even if the market is closed; "Closed" and "No prices yet" appear only when there is none.
  const depth = outcomes.reduce((sum, { available }) => sum + available, 0)
  const line = formatMarketLine(outcomes)
  const title = (
    <VStack gap="none" flex={1}>
      <Text variant="h3" role="heading" aria-level={3}>
        {description}
        {line && (
          <Text variant="h3" color="link">
            {' '}
            {line}
          </Text>
        )}
      </Text>
      <Text variant="caption" color="textSecondary">
        {depth > 0 ? `${formatWholeDollars(depth)} available` : closed ? 'Closed' : 'No prices yet'}
      </Text>
    </VStack>
  )
  // Without a page to open, the title stands alone and can't be pressed. Otherwise the same title
  // becomes part of a link that covers the whole header.
  if (!href) return title
  return (
    <Link asChild push href={href}>
      <Pressable aria-label={`${description} order book`}>
        <HStack gap="sm">
          {title}
          <HStack gap="xs">
            <Icon name="chart-column" size={16} color="textSecondary" />
            <Text variant="caption" color="textSecondary">
              Order book
            </Text>
            <Icon name="chevron-right" size={16} color="textSecondary" />
          </HStack>
        </HStack>
      </Pressable>
    </Link>
  )
}
