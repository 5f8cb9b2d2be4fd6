import { type PortfolioGroup, useMarketValue } from '@quorvex/exchange/holdings'
import {
  Badge,
  Card,
  Divider,
  HStack,
  Icon,
  LabelledValue,
  MoneyText,
  NameText,
  Skeleton,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { Pressable } from 'react-native'
import { TextLink } from '../TextLink'
import { CancelAllButton } from './CancelAllButton'
import { Figure } from './Figure'
import { MarketBreakdown } from './MarketBreakdown'

type GameGroupCardProps = {
  group: PortfolioGroup
  /** Keeps room for what the positions are worth. */
  isValueAwaited: boolean
  isOpen: boolean
  onToggle: () => void
}

/** Everything that the player has in one contest; its markets show once the card is open. */
export function GameGroupCard({ group, isValueAwaited, isOpen, onToggle }: GameGroupCardProps) {
  const { colors } = useTheme().theme
  const { title, positions, openOrders, eventId, eventType } = group
  return (
    <Card gap="md" tone={openOrders > 0 ? 'accent' : 'default'} accentColor={colors.info}>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        aria-label={`${title}. ${positions} positions, ${openOrders} open orders.`}
        onPress={onToggle}
      >
        <Header group={group} isValueAwaited={isValueAwaited} isOpen={isOpen} />
      </Pressable>
      {isOpen && (
        <>
          <Divider />
          {group.markets.map(market => (
            <MarketBreakdown key={market.marketId} market={market} />
          ))}
          <HStack justify="space-between" style={{ flexWrap: 'wrap' }}>
            <TextLink
              label="View game"
              href={{
                pathname: '/markets/[contest_id]',
                params: { contest_id: eventId, contest_type: eventType },
              }}
            />
            <CancelAllButton entries={group.entries} scope="on this contest" />
          </HStack>
        </>
      )}
    </Card>
  )
}

function Header({
  group,
  isValueAwaited,
  isOpen,
}: Pick<GameGroupCardProps, 'group' | 'isValueAwaited' | 'isOpen'>) {
  const { title, subtitle, live, positions, openOrders, invested, inHeadToHeads } = group
  return (
    <VStack gap="md">
      <HStack align="flex-start">
        <VStack flex={1} style={{ gap: 2 }}>
          {live && <Badge label="Live" tone="live" size="sm" />}
          <NameText variant="h3" numberOfLines={2} name={title} awaitedWidth="60%" />
          {subtitle && (
            <Text variant="caption" color="textSecondary">
              {subtitle}
            </Text>
          )}
        </VStack>
        <Icon name={isOpen ? 'chevron-down' : 'chevron-right'} color="textTertiary" />
      </HStack>
      <HStack gap="lg" align="flex-end" style={{ flexWrap: 'wrap', rowGap: 8 }}>
        <Figure label="At stake" amount={group.invested} />
        <Figure label="To win" amount={group.toWin} />
        <LiveValue group={group} isAwaited={isValueAwaited && invested > inHeadToHeads} />
        {group.working > 0 && <Figure label="Working" amount={group.working} tone="secondary" />}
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

function LiveValue({ group, isAwaited }: { group: PortfolioGroup; isAwaited: boolean }) {
  const market = useMarketValue(group.entries)
  if (!market) {
    return (
      isAwaited && (
        <LabelledValue label="Value">
          <Skeleton.Text variant="numSm" width={96} />
        </LabelledValue>
      )
    )
  }
  const { value, delta } = market
  return (
    <Figure label="Value" amount={value}>
      {delta !== 0 && <MoneyText amount={delta} size="numSm" tone="auto" showSign />}
    </Figure>
  )
}
