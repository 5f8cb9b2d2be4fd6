import type { Id } from '@quorvex/api'
import { useCloseSquaresAuction } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Text, VStack } from '@quorvex/ui'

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
      {close.error && (
        <Announced urgent>
          <Text color="negative">{errorMessage(close.error)}</Text>
        </Announced>
      )}
    </VStack>
  )
}
