import type { EngagementDetail } from '@quorvex/api'
import { engagementIdOf, useCloseSquaresAuction } from '@quorvex/exchange/engagements'
import { VStack } from '@quorvex/ui'
import { Failure } from '../../Failure'
import { ToolButton } from '../../manage/ToolButton'

/** The organiser's way to end the auction of a board. */
export function CloseAuction({ contest }: { contest: EngagementDetail<'squares'> }) {
  const { engagement, detail } = contest
  const { participant_count: owners = 0 } = engagement
  const close = useCloseSquaresAuction()
  // Whose the sealed bids are, nobody knows.
  const hasRivals = owners > 1 || Object.keys(detail.bid_counts ?? {}).length > 0
  return (
    <VStack gap="sm">
      <ToolButton
        title="Close auction & draw digits"
        style={{ alignSelf: 'stretch' }}
        loading={close.isPending}
        question={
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
