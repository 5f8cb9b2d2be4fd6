/*
 * Renders one contest of the portfolio as a card with a pressable summary and, when expanded, its
 * markets and actions. The card holds no open state of its own: it gets isOpen and reports presses
 * through onToggle, so the parent decides. Stakes, winnings and counts come ready from the group,
 * while the live value is worked out separately from the group's entries. Cancelling in the
 * expanded part covers the entries of this group only.
 */
import { type PortfolioGroup, useMarketValue } from '@quorvex/exchange/holdings'
import { Badge, Card, Divider, HStack, Icon, MoneyText, Text, useTheme, VStack } from '@quorvex/ui'
import { Pressable } from 'react-native'
import { TextLink } from '../TextLink'
import { CancelAllButton } from './CancelAllButton'
import { LabelledAmount } from './LabelledAmount'
import { MarketBreakdown } from './MarketBreakdown'

type GameGroupCardProps = {
  group: PortfolioGroup
  isOpen: boolean
  onToggle: () => void
}

/** The player's positions and orders in one contest. Its markets are shown when the card is expanded. */
export function GameGroupCard({ group, isOpen, onToggle }: GameGroupCardProps) {
  const { colors } = useTheme().theme
  const { title, positions, openOrders, eventId, eventType } = group
  // The summary is one button, so its label repeats the title and both counts; screen readers read
  // the label instead of the texts inside.
  return (
    <Card gap="md" tone={openOrders > 0 ? 'accent' : 'default'} accentColor={colors.info}>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        aria-label={`${title}. ${positions} positions, ${openOrders} open orders.`}
        onPress={onToggle}
      >
        <Header group={group} isOpen={isOpen} />
      </Pressable>
      {isOpen && (
        <>
          <Divider />
          {group.markets.map(market => (
            <MarketBreakdown key={market.marketId} market={market} />
          ))}
          <HStack justify="space-between" style={{ flexWrap: 'wrap' }}>
            <CancelAllButton entries={group.entries} scope="on this contest" />
            <TextLink
              label="View game"
              href={{
                pathname: '/markets/[contest_id]',
                params: { contest_id: eventId, contest_type: eventType },
              }}
            />
          </HStack>
        </>
      )}
    </Card>
  )
}

/**
 * Amounts wrap onto further rows on narrow screens, and an automatic margin pushes the counts to
 * the right. Working money and the working count appear only above zero, so a group with 2
 * positions and no orders ends in “2 pos”.
 */
function Header({ group, isOpen }: Pick<GameGroupCardProps, 'group' | 'isOpen'>) {
  const { title, subtitle, live, positions, openOrders } = group
  return (
    <VStack gap="md">
      <HStack align="flex-start">
        <VStack flex={1} style={{ gap: 2 }}>
          {live && <Badge label="Live" tone="live" size="sm" />}
          <Text variant="h3" numberOfLines={2}>
            {title}
          </Text>
          {subtitle && (
            <Text variant="caption" color="textSecondary">
              {subtitle}
            </Text>
          )}
        </VStack>
        <Icon name={isOpen ? 'chevron-down' : 'chevron-right'} color="textTertiary" />
      </HStack>
      <HStack gap="lg" align="flex-end" style={{ flexWrap: 'wrap', rowGap: 8 }}>
        <LabelledAmount label="At stake" amount={group.invested} />
        <LabelledAmount label="To win" amount={group.toWin} />
        <LiveValue group={group} />
        {group.working > 0 && (
          <LabelledAmount label="Working" amount={group.working} tone="secondary" />
        )}
        <Text variant="caption" color="textSecondary" style={{ marginLeft: 'auto' }}>
          {`${positions} pos`}
          {openOrders > 0 && (
            <>
              {' · '}
              <Text variant="caption" color="info">{`${openOrders} working`}</Text>
            </>
          )}
        </Text>
      </HStack>
    </VStack>
  )
}

function LiveValue({ group }: { group: PortfolioGroup }) {
  const market = useMarketValue(group.entries)
  // Without a market value the figure is left out, rather than shown as zero.
  if (!market) return null
  // A delta of exactly zero adds nothing beside the value; a gain or a loss is shown with its
  // sign.
  const { value, delta } = market
  return (
    <LabelledAmount label="Value" amount={value}>
      {delta !== 0 && <MoneyText amount={delta} size="numSm" tone="auto" showSign />}
    </LabelledAmount>
  )
}
