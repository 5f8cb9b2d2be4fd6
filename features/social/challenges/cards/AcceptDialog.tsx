import { GatePanel, useAcceptanceGate } from '@quorvex/exchange/gate'
import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { useQuietLocationCheck } from '@quorvex/exchange/location'
import { Button, HStack, Sheet, Text, VStack } from '@quorvex/ui'
import type { useAcceptH2H } from '../queries'
import { centsText } from '../terms'

type AcceptDialogProps = {
  visible: boolean
  onClose: () => void
  challenge: H2HChallengeRow
  opponentName: string | undefined
  accept: ReturnType<typeof useAcceptH2H>
}

/** The last word before a challenge is taken. What stands in the way is told here, with the way on. */
export function AcceptDialog({ visible, opponentName, ...rest }: AcceptDialogProps) {
  return (
    <Sheet
      visible={visible}
      onClose={rest.onClose}
      title={`Accept ${opponentName ?? 'this challenge'}?`}
      size="compact"
      footer={<Decision {...rest} />}
    >
      <Question {...rest} />
    </Sheet>
  )
}

type PartProps = Omit<AcceptDialogProps, 'visible' | 'opponentName'>

function Question({ challenge: { amount, price, marketType }, onClose }: PartProps) {
  const decision = useAcceptanceGate(amount, marketType)
  useQuietLocationCheck()
  return (
    <VStack>
      <Text color="textSecondary">
        {`This takes the other side at ${centsText(price)} and opens a position. Your stake is charged now and settles when the game does.`}
      </Text>
      <GatePanel decision={decision} onClose={onClose} />
    </VStack>
  )
}

const WIDE = { flexGrow: 1, flexShrink: 1 } as const

function Decision({ challenge, onClose, accept }: PartProps) {
  const { canSpend } = useAcceptanceGate(challenge.amount, challenge.marketType)
  return (
    <HStack gap="sm">
      <Button title="Cancel" variant="secondary" onPress={onClose} style={WIDE} />
      <Button
        title="Accept challenge"
        disabled={!canSpend}
        loading={accept.isPending}
        onPress={() => {
          accept.mutate(challenge)
          onClose()
        }}
        style={WIDE}
      />
    </HStack>
  )
}
