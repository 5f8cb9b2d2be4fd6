/*
 * Shows what a sale would return: average price, cash, cost, profit or loss, and the contracts
 * that would wait on the order book. The full and the compact version take the same core props,
 * and both give way to `Problem` when `sale.problem` is set, so a refused amount shows no figures.
 * The amounts arrive ready in `preview` and `sale`; the code here only formats them and decides
 * which notes are worth showing.
 */
import { formatOdds } from '@quorvex/exchange/odds'
import {
  MIN_SALE_STAKE,
  type SalePreview as Preview,
  type SellablePart,
} from '@quorvex/exchange/orders'
import type { OddsFormat } from '@quorvex/frame/player'
import { Announced } from '@quorvex/platform/Announced'
import { formatMoney, HStack, MoneyText, Text, VStack } from '@quorvex/ui'
import { SplitBox } from '../SplitBox'
import type { SaleAmount } from './selling'

/** Smaller amounts, in dollars or contracts, are rounding errors. */
const MIN_SHOWN = 0.005

type SalePreviewProps = {
  preview: Preview
  sale: SaleAmount
  held: SellablePart
  price: number
  /**
   * While this is false, the preview was computed against an empty list of bids. Its resting count
   * then says nothing about the market, so the notes about resting contracts stay hidden.
   */
  isBookLoaded: boolean
  format: OddsFormat
}

/** Shows what the sale would bring, compared with what the contracts cost. */
export function SalePreview({
  preview,
  sale,
  held,
  price,
  isBookLoaded,
  format,
}: SalePreviewProps) {
  if (sale.problem) return <Problem sale={sale} held={held} />
  const priceText = formatOdds(price, format)
  return (
    <>
      <VStack gap="xs" align="center">
        <HStack gap="xs" justify="center" style={{ flexWrap: 'wrap' }}>
          <Text color="textSecondary">{`${formatOdds(preview.averagePrice, format)} per contract · about`}</Text>
          <MoneyText amount={preview.totalCash} />
        </HStack>
        <HStack gap="xs" justify="center" style={{ flexWrap: 'wrap' }}>
          <Text color="textSecondary">vs</Text>
          <MoneyText amount={preview.paid} tone="secondary" />
          <Text color="textSecondary">paid</Text>
          <MoneyText amount={preview.pnl} tone="auto" showSign />
        </HStack>
        <ProfitNote preview={preview} />
      </VStack>
      {isBookLoaded && preview.restingContracts > MIN_SHOWN && (
        <RestingNote preview={preview} priceText={priceText} />
      )}
    </>
  )
}

/**
 * The extra flag picks the sentence. With the amount in view, the text compares the cash with the
 * cost; otherwise it names the number of contracts, which the player may not see elsewhere.
 */
type CompactSalePreviewProps = SalePreviewProps & {
  /** False while the player edits the price: the keypad may then hide the amount field. */
  isAmountVisible: boolean
}

/** A short version of `SalePreview` for the space above the keypad. */
export function CompactSalePreview({
  isAmountVisible,
  preview,
  sale,
  held,
  price,
  isBookLoaded,
  format,
}: CompactSalePreviewProps) {
  if (sale.problem) return <Problem sale={sale} held={held} />
  const priceText = formatOdds(price, format)
  const { totalCash, averagePrice, paid, filledContracts, restingContracts } = preview
  const average = formatOdds(averagePrice, format)
  // Stands alone if nothing sells at once, and otherwise follows the filled part: 6 filled and 4
  // resting gives "6.00 sell now, 4.00 contracts rest at" and the ask.
  const rests = `${restingContracts.toFixed(2)} contracts rest at ${priceText}`
  return (
    <>
      <Text align="center">
        {isAmountVisible
          ? `About ${formatMoney(totalCash)} at ${average} · vs ${formatMoney(paid)} paid`
          : `${sale.contracts.toFixed(2)} contracts at ${average} · about ${formatMoney(totalCash)}`}
      </Text>
      <ProfitNote preview={preview} />
      {isBookLoaded && restingContracts > MIN_SHOWN && (
        <Text variant="caption" color="warning" align="center">
          {filledContracts > MIN_SHOWN ? `${filledContracts.toFixed(2)} sell now, ${rests}` : rests}
        </Text>
      )}
    </>
  )
}

/** The cost is paid back when the contracts sell, but a profit only when the game settles, if at all. */
function ProfitNote({
  preview: { paidOnFill, paidAtSettlement },
}: Pick<SalePreviewProps, 'preview'>) {
  // Hides the note unless some money has to wait for the game. A remainder of 0.004 dollars hides
  // it, while one cent shows it.
  if (paidAtSettlement <= MIN_SHOWN) return null
  return (
    <Text variant="caption" color="textSecondary" align="center">
      {`${formatMoney(paidOnFill)} back when it sells · ${formatMoney(paidAtSettlement)} when the game settles, unless it’s a push`}
    </Text>
  )
}

/**
 * The minimum applies to the cost of the contracts, not to the cash they would bring, because
 * `saleAmount` compares `stake` with `MIN_SALE_STAKE`.
 */
function Problem({ sale, held }: Pick<SalePreviewProps, 'sale' | 'held'>) {
  return (
    <Announced>
      <Text variant="caption" color="negative" align="center">
        {sale.problem === 'too many'
          ? `You hold ${held.contracts.toFixed(2)} contracts.`
          : `Minimum sale is ${formatMoney(MIN_SALE_STAKE)} of position.`}
      </Text>
    </Announced>
  )
}

/**
 * Expects the caller to have checked that some contracts rest. The box has two halves if a part
 * sells at once, and otherwise only the resting half, with a longer explanation.
 */
function RestingNote({ preview, priceText }: { preview: Preview; priceText: string }) {
  const sold = preview.filledContracts.toFixed(2)
  const rest = preview.restingContracts.toFixed(2)
  // A fill of up to 0.005 contracts counts as none: with 0.004 filled and 9.996 resting, only the
  // offer of "10.00 contracts" is drawn.
  const isSplit = preview.filledContracts > MIN_SHOWN
  return (
    <SplitBox
      label={`${sold} contracts sell now, ${rest} rest at ${priceText}`}
      now={
        isSplit
          ? {
              caption: 'Sells now',
              price: `${priceText}+`,
              detail: `${sold} · about ${formatMoney(preview.cashNow)}`,
            }
          : undefined
      }
      rest={
        isSplit
          ? {
              caption: 'Rests at',
              price: priceText,
              detail: `${rest} · ${formatMoney(preview.restCash)} if taken`,
            }
          : {
              caption: 'Your offer rests at',
              price: priceText,
              detail: `${rest} contracts · nobody is bidding ${priceText} right now. It works until someone buys it or it expires.`,
            }
      }
    />
  )
}
