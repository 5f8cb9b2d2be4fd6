/*
 * Lets the organiser end the auction, with a question first if nobody else seems to take part.
 * Pressing the button sends the board's id through the mutation, whose pending state drives the
 * button's spinner and whose error appears below it.
 */
import type { EngagementDetail } from '@quorvex/api'
import { engagementIdOf, useCloseSquaresAuction } from '@quorvex/exchange/engagements'
import { VStack } from '@quorvex/ui'
import { Failure } from '../../Failure'
import { ToolButton } from '../../manage/ToolButton'

/** The organiser's button to end the auction of a squares board. */
export function CloseAuction({ contest }: { contest: EngagementDetail<'squares'> }) {
  const { engagement, detail } = contest
  const { participant_count: participants = 0 } = engagement
  const { bid_counts = {}, my_bids = [] } = detail
  const close = useCloseSquaresAuction()
  // Adds up the sealed bids of all squares. If that is 3 and the organiser made 2 of them,
  // somebody else made the third, so there is a rival even while participant_count still says 1.
  // With rivals, `confirmation` is false instead of a dialog's texts.
  const sealedBids = Object.values(bid_counts).reduce((sum, count) => sum + count, 0)
  // Pushes update the number of sealed bids, but not the number of players who made them.
  const hasRivals = participants > 1 || sealedBids > my_bids.length
  return (
    <VStack gap="sm">
      <ToolButton
        title="Close auction & draw digits"
        style={{ alignSelf: 'stretch' }}
        loading={close.isPending}
        confirmation={
          !hasRivals && {
            title: 'Close the auction so early?',
            message:
              'Fewer than two players hold squares, so there is nobody to play against. This cannot be undone.',
            confirmLabel: 'Close auction',
          }
        }
        onPress={() => close.mutate(engagementIdOf(engagement))}
        testID="squares-close-auction"
      />
      <Failure error={close.error} />
    </VStack>
  )
}
