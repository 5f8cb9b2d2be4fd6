/*
 * Draws the cards of the parlay activity screen: positions, the open offer, legs, events and
 * totals. The cards hold no state and fetch nothing; they format what the screen passes in. Money
 * goes through two small row components, one for plain amounts and one for the signed net result,
 * and its currency is derived from the parlay's market type.
 */
import type {
  ParlayActivity,
  ParlayActivityEvent,
  ParlayActivityLeg,
  ParlayPosition,
} from '@quorvex/api'
import { currencyOf } from '@quorvex/exchange/money'
import { OddsText } from '@quorvex/exchange/odds'
import { formatLocalDate } from '@quorvex/frame/dates'
import {
  Badge,
  Card,
  type Currency,
  Divider,
  HStack,
  Icon,
  KeyValueRow,
  MoneyText,
  Text,
  VStack,
} from '@quorvex/ui'
import { Fragment } from 'react'
import { legLook, parlayEventLook } from './activityBadges'

/**
 * The cards that show money take the parlay along with their own data, because its market type
 * decides the currency.
 */
type HasParlay = Pick<ParlayActivity, 'parlay'>

export function Positions({ positions, parlay }: HasParlay & { positions: ParlayPosition[] }) {
  return (
    <Card title="Your position">
      {positions.map((position, index) => (
        <Fragment key={position.parlay_position_id}>
          {index > 0 && <Divider />}
          <Position position={position} currency={currencyOf(parlay.market_type)} />
        </Fragment>
      ))}
    </Card>
  )
}

function Position({ position, currency }: { position: ParlayPosition; currency: Currency }) {
  const { side, probability, stake, potential_winnings, commission, net_winnings } = position
  // Any result marks the position as settled, whatever the result is. The payout label then
  // changes from "To return" to "Returned", and the net row appears. The commission row also needs
  // an amount other than zero. Its Boolean() matters: a bare 0 before && would be rendered as
  // text, which React Native doesn't allow outside a Text.
  const isSettled = Boolean(position.result_ind)
  return (
    <>
      <KeyValueRow label="Side" value={side === 'maker' ? 'You housed it' : 'You backed it'} />
      <KeyValueRow label="Price" value={<OddsText price={probability} />} />
      <Amount label="Risked" amount={stake} currency={currency} />
      <Amount
        label={isSettled ? 'Returned' : 'To return'}
        amount={potential_winnings}
        currency={currency}
      />
      {isSettled && (
        <>
          {Boolean(commission) && (
            <Amount label="Commission" amount={commission} currency={currency} />
          )}
          <Divider />
          <Net amount={net_winnings} currency={currency} />
        </>
      )}
    </>
  )
}

/** Shown in place of the player's position until somebody takes the parlay. */
export function StillOpen({ parlay }: HasParlay) {
  // A missing open amount reads as 0.00. The sum is written without a currency sign.
  return (
    <Card gap="xs">
      <Text variant="bodyMedium">Nobody has taken this yet</Text>
      <Text color="textSecondary">
        {`${(parlay.open_amt ?? 0).toFixed(2)} of your offer is still open.`}
      </Text>
    </Card>
  )
}

/**
 * The title uses the given count rather than the length of the list, so the two may differ when
 * not all legs were delivered.
 */
export function Legs({ legs, count }: { legs: ParlayActivityLeg[]; count: number }) {
  return (
    <Card title={`${count} legs`} gap="md">
      {legs.map((leg, index) => (
        <Fragment key={leg.order_id}>
          {index > 0 && <Divider />}
          <HStack>
            <Text numberOfLines={2} style={{ flex: 1 }}>
              {leg.title}
            </Text>
            <Badge size="sm" {...legLook(leg)} />
          </HStack>
        </Fragment>
      ))}
    </Card>
  )
}

export function Events({ events }: { events: ParlayActivityEvent[] }) {
  return (
    <Card title="Activity" gap="md">
      {events.map((event, index) => {
        // Icons have no neutral colour of their own here, so that tone becomes the tertiary text
        // colour. Other tones are used as colour names directly.
        const { icon, tone } = parlayEventLook(event)
        return (
          <Fragment key={event.id}>
            {index > 0 && <Divider />}
            <HStack align="flex-start">
              <Icon name={icon} size={18} color={tone === 'neutral' ? 'textTertiary' : tone} />
              <VStack gap="none" flex={1}>
                <Text variant="bodyMedium">{event.title}</Text>
                {event.detail && (
                  <Text variant="caption" color="textSecondary">
                    {event.detail}
                  </Text>
                )}
                <Text variant="caption" color="textSecondary">
                  {formatEventTime(event)}
                </Text>
              </VStack>
            </HStack>
          </Fragment>
        )
      })}
    </Card>
  )
}

/**
 * An approximate time gets a tilde in front of the local date and time. An event without a time
 * says "unknown".
 */
function formatEventTime({ at, timing }: ParlayActivityEvent): string {
  return (timing === 'approximate' ? '~' : '') + (at ? formatLocalDate(at, 'dateTime') : 'unknown')
}

/**
 * Draws nothing unless something was staked, which also covers absent totals, since the stake then
 * defaults to 0. The net row depends on the value being defined, not on its size, so a net result
 * of 0 is still shown.
 */
export function Totals({ totals = {}, parlay }: HasParlay & Pick<ParlayActivity, 'totals'>) {
  const { staked = 0, potential_winnings, net_winnings } = totals
  const currency = currencyOf(parlay.market_type)
  if (staked <= 0) return null
  return (
    <Card>
      <Amount label="Total risked" amount={staked} currency={currency} />
      <Amount label="Total to return" amount={potential_winnings} currency={currency} />
      {net_winnings !== undefined && <Net amount={net_winnings} currency={currency} />}
    </Card>
  )
}

type AmountProps = { amount: number | undefined; currency: Currency }

function Amount({ label, ...money }: AmountProps & { label: string }) {
  return <KeyValueRow label={label} value={<MoneyText {...money} />} />
}

/**
 * Unlike the plain amount row, this one shows the sign and lets the amount choose the tone.
 */
function Net(money: AmountProps) {
  return <KeyValueRow label="Net" value={<MoneyText {...money} showSign tone="auto" />} />
}
