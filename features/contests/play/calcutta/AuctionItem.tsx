import type { CalcuttaItem, EngagementRecord } from '@quorvex/api'
import { usePlaceCalcuttaBid } from '@quorvex/exchange/engagements'
import { parseLeadingAmount } from '@quorvex/exchange/money'
import { UnknownResultError } from '@quorvex/frame/writes'
import { useState } from 'react'
import { BidSheet } from './BidSheet'
import { type BidTerms, minLeadingBid } from './bids'
import { ItemRow } from './ItemRow'

type AuctionItemProps = {
  contest: EngagementRecord
  item: CalcuttaItem
  terms: BidTerms
  escrow: number
  /** Whether the player holds the highest bid. */
  isLeading: boolean
  canBid: boolean
}

/** Keeps the bid's state outside the sheet, so that a player who reopens the sheet sees the pending bid. */
export function AuctionItem({ contest, item, terms, escrow, isLeading, canBid }: AuctionItemProps) {
  const { engagement_key, market_type } = contest
  const [text, setText] = useState('')
  const [isBidding, setIsBidding] = useState(false)
  const item_id = String(item.calcutta_auction_item_id)
  const write = usePlaceCalcuttaBid(engagement_key, item_id, market_type)
  const { mutate, isPending, chosen, error, reset } = write
  const close = () => setIsBidding(false)
  // Suggests the lowest amount that would lead. The service decides whether the entered amount is accepted.
  const open = () => {
    if (!isPending) reset()
    setText(String(chosen?.amount ?? minLeadingBid(item, terms)))
    setIsBidding(true)
  }
  const bid = () => {
    const amount = parseLeadingAmount(text)
    mutate(
      { item_id, amount },
      {
        onSuccessAnywhere: () =>
          setText(String(minLeadingBid({ ...item, current_bid: amount }, terms))),
        onSuccess: close,
        onError: failure => {
          // The bid may have been accepted. Close the sheet, so that the player looks before bidding again.
          if (failure instanceof UnknownResultError) close()
        },
      },
    )
  }
  return (
    <>
      <ItemRow
        item={item}
        terms={terms}
        isLeading={isLeading}
        onPress={canBid ? open : undefined}
      />
      <BidSheet
        item={item}
        terms={terms}
        escrow={escrow}
        text={text}
        onText={setText}
        isSending={isPending}
        error={error}
        visible={isBidding}
        closedReason={!canBid && !isPending && 'Bidding on this has ended.'}
        onBid={bid}
        onClose={close}
      />
    </>
  )
}
