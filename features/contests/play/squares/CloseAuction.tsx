import type { Id } from '@quorvex/api'
import { useCloseSquaresAuction } from '@quorvex/exchange/engagements'
import { Button, VStack } from '@quorvex/ui'
import { Failure } from '../../Failure'

/** The organiser's way to end the auction of a board. */
export function CloseAuction({ board_id }: { board_id: Id }) {
  const close = useCloseSquaresAuction()
  return (
    <VStack gap="sm">
      <Button
        title="Close auction & draw digits"
        variant="secondary"
        loading={close.isPending}
        onPress={() => close.mutate(board_id)}
        testID="squares-close-auction"
      />
      <Failure error={close.error} />
    </VStack>
  )
}
