/*
 * Shows the open parlays as cards and lets the player stake on one of them in a sheet. Pressing a
 * card stores its offer and opens the sheet, and confirming there sends the stake through one
 * mutation that the cards and the sheet share. The stored offer is matched against the latest list
 * on each render, so the sheet shows current limits and can tell when the offer has left the list.
 * Loading errors, placeholders, the empty state and the grid exclude each other and are checked in
 * that order.
 */
import type { ParlayOffer } from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { useActOnParlay, useOpenParlays } from '@quorvex/exchange/orders'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { SubpageHeader } from '@quorvex/frame'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { UnknownResultError } from '@quorvex/frame/writes'
import { Card, Chip, ContentContainer, EmptyState, Grid, HStack, Skeleton } from '@quorvex/ui'
import { useState } from 'react'
import { RefreshControl, ScrollView } from 'react-native'
import { ParlayOfferCard } from './ParlayOfferCard'
import { TakeParlayOverlay } from './TakeParlayOverlay'

/** Lists the parlays that other players offer. */
export function ParlaysScreen() {
  // Both flags decide what a pending query looks like. Placeholders appear while the session isn't
  // ready or the player is signed in. A signed-out player with a pending query gets the empty
  // state, not placeholders that might never go away.
  const { ready, authenticated } = useApi()
  const paddingBottom = useScrollBottomPadding()
  const [isPractice, setIsPractice] = useState(false)
  // Separate from `chosen`, which is never cleared: closing only hides the sheet, so its content
  // stays in place while it closes.
  const [isSheetOpen, setIsSheetOpen] = useState(false)
  // "All" passes no filter at all, so only free play narrows the list by market type.
  const openParlays = useOpenParlays(isPractice ? { market_type: 'FREE' } : undefined)
  const refresh = usePullToRefresh(openParlays.refetch)
  // One mutation serves every card, so `isPending` alone would mark them all as busy. The grid
  // therefore also compares the parlay's id with that of the chosen offer.
  const actOnParlay = useActOnParlay()
  // A copy from the moment of the press. It supplies the id to look for, and the content once the
  // list no longer has that id.
  const [chosen, setChosen] = useState<ParlayOffer>()
  // Matched by id, because a refetch can deliver a new object for the same parlay. If $20 was left
  // when the card was pressed and the list now says $5, `listed` carries the 5 and takes
  // precedence over the copy. Undefined after a choice means that the offer is gone, which the
  // overlay receives as `isGone`.
  const listed = openParlays.data?.find(({ parlay_id }) => parlay_id === chosen?.parlay_id)
  // An offer that is no longer listed remains visible while its sheet closes.
  const offer = listed ?? chosen

  const openSheet = (selected: ParlayOffer) => {
    setChosen(selected)
    setIsSheetOpen(true)
  }
  // Receives the current `offer`, not the copy from the press, so the side sent is the one that
  // the sheet shows. The approval comes from the money gate in the sheet and is passed on
  // unchanged.
  const act = ({ parlay_id, action }: ParlayOffer, amount: number, approval: PaymentApproval) =>
    actOnParlay.mutate(
      { parlay_id, action, amount, approval },
      {
        // Failures other than an unknown result leave the sheet open with the typed amount, so the
        // player can correct it or try again.
        onSuccess: () => setIsSheetOpen(false),
        // Without a response, the stake may have been accepted. Close the sheet, because the player should
        // check their portfolio before trying again.
        onError: failure => failure instanceof UnknownResultError && setIsSheetOpen(false),
      },
    )

  return (
    <ScrollView
      refreshControl={<RefreshControl {...refresh} />}
      contentContainerStyle={{ paddingBottom }}
    >
      <ContentContainer width="board">
        <SubpageHeader
          title="Open parlays"
          subtitle="Parlays other players have posted. Take the other side of one, or house it."
          home="/markets"
          filters={
            <HStack gap="sm">
              <Chip label="All" selected={!isPractice} onPress={() => setIsPractice(false)} />
              <Chip label="Free play" selected={isPractice} onPress={() => setIsPractice(true)} />
            </HStack>
          }
        />
        {openParlays.isLoadingError ? (
          <EmptyState title="Couldn't load the open parlays" onRetry={openParlays.refetch} />
        ) : openParlays.isPending && (!ready || authenticated) ? (
          <Placeholders />
        ) : !openParlays.data?.length ? (
          <EmptyState
            icon="layout-grid"
            title="No open parlays"
            description={`Nobody is offering a ${isPractice ? 'free-play parlay' : 'parlay'} right now. Build one from the slip and it will appear here for someone else to take.`}
          />
        ) : (
          <Grid min={MIN_CARD_WIDTH}>
            {openParlays.data.map(each => (
              <ParlayOfferCard
                key={each.parlay_id}
                offer={each}
                pending={actOnParlay.isPending && each.parlay_id === offer?.parlay_id}
                onAct={openSheet}
              />
            ))}
          </Grid>
        )}
      </ContentContainer>
      {offer && (
        <TakeParlayOverlay
          offer={offer}
          visible={isSheetOpen}
          isGone={listed === undefined}
          pending={actOnParlay.isPending}
          onCancel={() => setIsSheetOpen(false)}
          onConfirm={(amount, approval) => act(offer, amount, approval)}
        />
      )}
    </ScrollView>
  )
}

/**
 * Shared by the real grid and the placeholders, so that the columns stay the same when the offers
 * arrive.
 */
const MIN_CARD_WIDTH = 400

function Placeholders() {
  return (
    <Grid min={MIN_CARD_WIDTH}>
      {[1, 2, 3].map(card => (
        <Card key={card} gap="md">
          <Skeleton.Box height={20} width="70%" />
          <Skeleton.Box height={14} width="40%" />
          <Skeleton.Box height={54} />
          <Skeleton.Box height={40} />
        </Card>
      ))}
    </Grid>
  )
}
