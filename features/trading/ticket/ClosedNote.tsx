import { Text } from '@quorvex/ui'

/** Why nothing can be confirmed any more. */
export function ClosedNote() {
  return (
    <Text variant="caption" color="warning" align="center">
      This contest is closed — no new orders.
    </Text>
  )
}
