import { useCloseSquaresAuction } from '@quorvex/exchange/engagements'
import { useConfirm } from '@quorvex/frame'
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Text, VStack } from '@quorvex/ui'

const QUESTION = {
  title: 'Close the auction?',
  message:
    'Every square goes to its highest bidder, for everybody, and the digits are drawn. Nobody can bid afterwards. This cannot be undone.',
  confirmLabel: 'Close auction',
}

/** The organiser's way to end the auction of a board. */
export function CloseAuction({ boardId }: { boardId: string }) {
  const close = useCloseSquaresAuction()
  const confirm = useConfirm()
  const ask = async () => {
    if (await confirm(QUESTION)) close.mutate(boardId)
  }
  return (
    <VStack gap="sm">
      <Button
        title="Close auction & draw digits"
        variant="secondary"
        loading={close.isPending}
        onPress={ask}
        testID="squares-close-auction"
      />
      {close.error && <Text color="negative">{errorMessage(close.error)}</Text>}
    </VStack>
  )
}
