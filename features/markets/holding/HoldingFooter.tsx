/*
 * Draws a divider and a link to the portfolio with a summary of what the player holds, or nothing
 * if there is no holding. The totals arrive ready-made from the parent, and this code just chooses
 * which amounts to show. The same totals feed the dot and the spoken label, so the picture and the
 * text agree.
 */
import type { HoldingTotals } from '@quorvex/exchange/holdings'
import { Divider, HStack, Icon, MoneyText, Text, VStack } from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable } from 'react-native'
import { HoldingDot } from './HoldingDot'
import { holdingLabel } from './holdingLabel'

type HoldingFooterProps = {
  holding: HoldingTotals | undefined
  /** The linked portfolio page shows this contest first, and expanded. */
  eventId: string
  /**
   * Also opens the spoken label, as in "Your position: you hold 5 contracts, 1 working order. Open
   * in your portfolio."
   */
  label?: string
}

/** The player's position in a game or market, at the bottom of its card. */
export function HoldingFooter({ holding, eventId, label = 'Your position' }: HoldingFooterProps) {
  // The divider is part of this component, so a card without a holding doesn't end in a stray
  // line.
  if (!holding) return null
  // Stake and winnings depend on `position`, while the dot and the spoken label test `positions`.
  // Both amounts are left out if there are just open orders, and `working` is left out at 0. With
  // 1 open order its caption reads "1 order working", with 3 it reads "3 working".
  const { position, invested, toWin, openOrders, working } = holding
  return (
    <>
      <Divider />
      <Link asChild href={{ pathname: '/portfolio', params: { focus: eventId } }}>
        <Pressable aria-label={`${label}: ${holdingLabel(holding)}. Open in your portfolio.`}>
          <VStack gap="sm">
            <HStack justify="space-between">
              <HStack gap="sm" style={{ flexShrink: 1 }}>
                <HoldingDot holding={holding} />
                <Text variant="caption" color="textSecondary" numberOfLines={1}>
                  {label}
                </Text>
              </HStack>
              <HStack gap="xs">
                <Text variant="caption" color="link">
                  View
                </Text>
                <Icon name="arrow-right" size={14} color="link" />
              </HStack>
            </HStack>
            <HStack gap="xl" style={{ flexWrap: 'wrap', rowGap: 0 }}>
              {position > 0 && (
                <>
                  <FooterStat caption="At stake" amount={invested} />
                  <FooterStat caption="To win" amount={toWin} />
                </>
              )}
              {working > 0 && (
                <FooterStat
                  caption={openOrders === 1 ? '1 order working' : `${openOrders} working`}
                  amount={working}
                  isSecondary
                />
              )}
            </HStack>
          </VStack>
        </Pressable>
      </Link>
    </>
  )
}

type FooterStatProps = { caption: string; amount: number; isSecondary?: boolean }

/**
 * A secondary amount gets a quieter tone, which sets money in working orders apart from money
 * already at stake.
 */
function FooterStat({ caption, amount, isSecondary = false }: FooterStatProps) {
  return (
    <VStack gap="none">
      <Text variant="caption" color="textSecondary" style={{ fontSize: 11 }}>
        {caption}
      </Text>
      <MoneyText size="numSm" amount={amount} tone={isSecondary ? 'secondary' : 'neutral'} />
    </VStack>
  )
}
