/*
 * Renders a parlay from the portfolio: its title and status, its legs with their results, the
 * amounts and a link to its history. The entry holds both the parlay's offer and the player's
 * stakes in it, and the card shows them in separate rows. An approved parlay also gets a button
 * that asks for confirmation and then cancels it by its id. Missing amounts count as zero, so an
 * entry without them still renders.
 */
import type { PortfolioEntry, PortfolioParlay, PortfolioParlayLeg } from '@quorvex/api'
import { currencyOf } from '@quorvex/exchange/money'
import { useCancelParlay } from '@quorvex/exchange/orders'
import { useConfirm } from '@quorvex/frame'
import {
  Badge,
  type BadgeProps,
  Button,
  Card,
  Divider,
  FirstLine,
  HStack,
  Icon,
  MoneyText,
  Text,
  VStack,
} from '@quorvex/ui'
import { parlayPage } from '../orderPage'
import { TextLink } from '../TextLink'
import { LabelledAmount } from './LabelledAmount'

/**
 * A status that isn't listed gives undefined, so its badge has the default tone.
 */
const STATUS_TONES: Record<string, BadgeProps['tone']> = { approved: 'info', closed: 'positive' }

export function ParlayCard({ entry }: { entry: PortfolioEntry }) {
  const { parlay } = entry
  // An entry without a parlay renders nothing, which also lets the code below read the parlay
  // without checks.
  if (!parlay) return null
  const { parlay_id, status = '', offer_side, offer_amt = 0 } = parlay
  const stakes = entry.parlay_positions ?? []
  // Stakes without a number count as 0, so 5, none and 3 give 8. The sum is shown only if there is
  // at least one stake.
  const staked = stakes.reduce((sum, { stake }) => sum + (stake ?? 0), 0)
  return (
    <Card gap="md">
      <HStack align="flex-start">
        <FirstLine of="h3">
          <Icon name="layout-grid" color="textSecondary" />
        </FirstLine>
        <Text variant="h3" numberOfLines={2} style={{ flex: 1 }}>
          {entry.title || `${parlay.legs}-Leg Parlay`}
        </Text>
        <FirstLine of="h3">
          <Badge label={status} tone={STATUS_TONES[status]} />
        </FirstLine>
      </HStack>
      <VStack gap="xs">
        {Object.values(entry.legs ?? {}).map(leg => (
          <Leg key={leg.order_context_hash} leg={leg} />
        ))}
      </VStack>
      <Divider />
      <HStack gap="lg">
        <LabelledAmount label={offer_side === 'maker' ? 'Offered' : 'Stake'} amount={offer_amt} />
        <LabelledAmount
          label={status === 'closed' ? 'Returned' : 'To win'}
          amount={entry.potential_winnings ?? parlay.potential_winnings ?? 0}
        />
        {status === 'approved' && <CancelParlay parlay={parlay} />}
      </HStack>
      {stakes.length > 0 && (
        <HStack justify="space-between">
          <Text variant="caption" color="textSecondary">
            {stakes[0]?.side === 'maker' ? 'You housed it' : 'You backed it'}
          </Text>
          <MoneyText amount={staked} currency={currencyOf(parlay.market_type)} size="numSm" />
        </HStack>
      )}
      <TextLink label="See what happened" href={parlayPage(parlay_id)} />
    </Card>
  )
}

function Leg({ leg: { title, result_ind } }: { leg: PortfolioParlayLeg }) {
  return (
    <HStack gap="sm">
      <Text style={{ flex: 1 }}>{title}</Text>
      {result_ind && <Badge size="sm" {...legBadge(result_ind)} />}
    </HStack>
  )
}

/**
 * Any result other than a win or a loss is labelled “Push”. Leg calls this only for a non-empty
 * result, so a leg without one has no badge.
 */
function legBadge(result: string): BadgeProps {
  if (result === 'win') return { label: 'Won', tone: 'positive' }
  return result === 'lose' ? { label: 'Lost', tone: 'negative' } : { label: 'Push' }
}

function CancelParlay({ parlay }: { parlay: PortfolioParlay }) {
  const confirm = useConfirm()
  const cancelParlay = useCancelParlay()
  const cancelIfConfirmed = async () => {
    const isSure = await confirm({
      title: 'Cancel parlay',
      message: 'Cancel this parlay offer? Your stake is returned.',
      confirmLabel: 'Cancel parlay',
      cancelLabel: 'Keep',
      destructive: true,
    })
    // Unless the player agrees, nothing is sent and the offer stays.
    if (isSure) cancelParlay.mutate(parlay.parlay_id)
  }
  return (
    <Button
      title="Cancel"
      variant="outline"
      size="sm"
      loading={cancelParlay.isPending}
      onPress={() => void cancelIfConfirmed()}
      style={{ marginLeft: 'auto' }}
    />
  )
}
