/*
 * Shows the board's open offers as one card per square, with a button on each line to accept or
 * cancel. `offerGroups` works out the cards and lines from the board, and two passes through
 * `useStableOffers` then hold them in place while offers come and go. The first pass keeps the
 * cards and the second keeps the lines, which are afterwards dealt back to their cards by square.
 * The presses go to the shared `resale` object, whose accept and cancel errors appear below the
 * cards.
 */
import { money } from '@quorvex/exchange/engagements'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { Badge, Button, Card, HStack, PressCover, SectionHeader, Text, VStack } from '@quorvex/ui'
import { Failure } from '../../../Failure'
import type { Board } from '../board'
import { AcceptOfferButton } from './AcceptOfferButton'
import { type OfferGroup, type OfferLine, offerGroups } from './offerGroups'
import { CLOSED_TEXT, markGone } from './shownOffer'
import type { Resale } from './useResale'
import { useStableOffers } from './useStableOffers'

type OpenOffersProps = {
  board: Board
  resale: Resale
  identity: (id: string | undefined) => PlayerIdentity
}

/** Lists the open offers that the player can accept or cancel. */
export function OpenOffers({ board, resale, identity }: OpenOffersProps) {
  const groups = useStableOffers(offerGroups(board), ({ id }) => id, markGroupGone)
  // Lines are held apart from their groups, because a single offer can close while its square
  // still has others. With two bids on a square and one withdrawn, the group stays open and only
  // that one line is marked as gone.
  const lines = useStableOffers(
    groups.flatMap(group => group.lines),
    ({ offer }) => String(offer.squares_offer_v2_id),
    markLineGone,
  )
  // Reads the held lines, not `group.lines`, which lacks the offers that have closed.
  const linesOf = ({ id }: OfferGroup) =>
    lines.filter(({ offer }) => String(offer.square_v2_id) === id)
  // This check comes after both hooks, since hooks must run on every render. Groups that are gone
  // but still held count too, so the section stays until they are dropped.
  if (groups.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title="Open offers" />
      {groups.map((group, index) => (
        // A new offer for one square moves the squares below it, and a press on "Sell" sells one at once.
        <PressCover key={group.id} content={String(groups.slice(0, index).flatMap(linesOf).length)}>
          <Card tone={group.best ? 'accent' : 'default'} padding="md" gap="sm">
            <GroupHeader group={group} board={board} />
            {linesOf(group).map(line => (
              <Line
                key={line.offer.squares_offer_v2_id}
                line={line}
                board={board}
                resale={resale}
                offeredBy={identity(String(line.offer.player_id)).name}
              />
            ))}
          </Card>
        </PressCover>
      ))}
      {resale.errors.map((error, index) => (
        <Failure key={index} error={error} />
      ))}
    </VStack>
  )
}

/**
 * Emptying `lines` takes the group's offers out of the list for the second `useStableOffers` call,
 * which then marks them as gone. If they were kept here, they would pass as open and their buttons
 * would stay enabled.
 */
const markGroupGone = (group: OfferGroup): OfferGroup => ({
  ...group,
  best: undefined,
  ask: undefined,
  lines: [],
})

const markLineGone = (line: OfferLine) => ({ ...line, offer: markGone(line.offer) })

/**
 * The caption needs both the viewer's own ask and a bid to compare it with, so it disappears once
 * the group is gone.
 */
function GroupHeader({ group, board }: { group: OfferGroup; board: Board }) {
  const { square, isOwned, ask, best } = group
  return (
    <HStack gap="sm">
      <Text variant="num">{square ? `${square.score_x},${square.score_y}` : '—'}</Text>
      {isOwned && <Badge label="Yours" tone="positive" />}
      {ask && best && (
        <Text variant="caption" color="textSecondary">
          {`asking ${money(ask.amount, board.marketType)} · best bid ${money(best.amount, board.marketType)}`}
        </Text>
      )}
    </HStack>
  )
}

type LineProps = { line: OfferLine; board: Board; resale: Resale; offeredBy: string }

/**
 * A gone offer shows the closed text even if it is the viewer's own. The accept button gets no
 * `onDone`, because here there is no sheet to close.
 */
function Line({ line: { offer, title, action, isOwn }, board, resale, offeredBy }: LineProps) {
  return (
    <HStack gap="sm">
      <VStack gap="none" flex={1}>
        <Text variant="bodyMedium">{title}</Text>
        <Text variant="caption" color="textSecondary" numberOfLines={1}>
          {offer.isGone ? CLOSED_TEXT : isOwn ? 'Yours' : `From ${offeredBy}`}
        </Text>
      </VStack>
      <Text variant="num" color={action === 'sell' ? 'positive' : 'text'}>
        {money(offer.amount, board.marketType)}
      </Text>
      {action === 'cancel' ? (
        <Button
          title="Cancel"
          size="sm"
          variant="ghost"
          disabled={offer.isGone}
          loading={resale.isCancelling}
          onPress={() => resale.cancel(offer)}
        />
      ) : (
        <AcceptOfferButton
          {...{ offer, action, board, resale }}
          loading={resale.isAccepting}
          testID={`squares-accept-${offer.squares_offer_v2_id}`}
        />
      )}
    </HStack>
  )
}
