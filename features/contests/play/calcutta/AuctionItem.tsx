import type { CalcuttaItem, EngagementRecord } from '@quorvex/api'
import { usePlaceCalcuttaBid } from '@quorvex/exchange/engagements'
import { leadingAmount } from '@quorvex/exchange/money'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { useState } from 'react'
import { BidSheet } from './BidSheet'
import { type BidTerms, nextBid } from './bids'
import { ItemRow } from './ItemRow'

type AuctionItemProps = {
  contest: EngagementRecord
  item: CalcuttaItem
  terms: BidTerms
  escrow: number
  /** The player holds the highest bid. */
  isOwn: boolean
  canBid: boolean
}

/** The bid outlives its sheet: whoever opens it again while it is being sent sees that. */
export function AuctionItem({ contest, item, terms, escrow, isOwn, canBid }: AuctionItemProps) {
  const { engagement_key, market_type } = contest
  const [text, setText] = useState('')
  const [isBidding, setIsBidding] = useState(false)
  const item_id = String(item.calcutta_auction_item_id)
  const write = usePlaceCalcuttaBid(engagement_key, item_id, market_type)
  const { mutate, isPending, chosen, error, reset } = write
  const close = () => setIsBidding(false)
  // With the lowest amount that would lead. The service says whether a bid counts.
  const open = () => {
    if (!isPending) reset()
    setText(String(chosen?.amount ?? nextBid(item, terms)))
    setIsBidding(true)
  }
  const bid = () => {
    const amount = leadingAmount(text)
    mutate(
      { item_id, amount },
      {
        onTaken: () => setText(String(nextBid({ ...item, current_bid: amount }, terms))),
        onSuccess: close,
        onError: failure => {
          // It may lead already: the player sees that first, not the way to bid again.
          if (failure instanceof UnheardAnswer) close()
        },
      },
    )
  }
  return (
    <>
      <ItemRow item={item} terms={terms} isOwn={isOwn} onPress={canBid ? open : undefined} />
      <BidSheet
        item={item}
        terms={terms}
        escrow={escrow}
        text={text}
        onText={setText}
        isSending={isPending}
        error={error}
        visible={isBidding}
        over={!canBid && !isPending && 'Bidding on this has ended.'}
        onBid={bid}
        onClose={close}
      />
    </>
  )
}
