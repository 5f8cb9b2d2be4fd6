import type { EngagementDetail } from '@quorvex/api'
import { useCloseSquaresAuction } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Text, VStack } from '@quorvex/ui'
import { callingOff } from '../../manage/callingOff'

type Contest = EngagementDetail<'squares'>

/** The organiser's way to end the auction of a board. */
export function CloseAuction({ contest }: { contest: Contest }) {
  const close = useCloseSquaresAuction()
  return (
    <VStack gap="sm">
      <Button
        title="Close auction & draw digits"
        variant="secondary"
        loading={close.isPending}
        onPress={() => close.mutate({ contest, questionOf })}
        testID="squares-close-auction"
      />
      {close.error && <Text color="negative">{errorMessage(close.error)}</Text>}
    </VStack>
  )
}

function questionOf({ engagement, detail }: Contest) {
  const { auction_type, bid_counts = {} } = detail
  const isSealed = auction_type === 'silent'
  const { participant_count: owners = 0 } = engagement
  const hasBids = isSealed ? Object.values(bid_counts).some(count => count > 0) : owners > 0
  if (!hasBids) return callingOff('Nobody has bid yet.')
  if (!isSealed && owners === 1) return callingOff('Only one player has money in the pot.')
  // Who bids what is sealed for organisers, too.
  const alone = isSealed ? ' If one player gets them all, the contest is called off instead.' : ''
  return {
    title: 'Close the auction?',
    message: `Every square goes to its highest bidder, for everybody, and the digits are drawn.${alone} Nobody can bid afterwards. This cannot be undone.`,
    confirmLabel: 'Close auction',
  }
}
