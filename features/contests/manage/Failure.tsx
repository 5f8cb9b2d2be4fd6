import { errorMessage } from '@quorvex/frame/queries'
import { Announced } from '@quorvex/platform/Announced'
import { Text } from '@quorvex/ui'

/** Why an organiser's last step didn't go through. */
export function Failure({ error }: { error: Error | null }) {
  if (!error) return null
  return (
    <Announced urgent>
      <Text variant="caption" color="negative">
        {errorMessage(error)}
      </Text>
    </Announced>
  )
}
