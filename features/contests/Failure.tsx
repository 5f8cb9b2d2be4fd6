import { errorMessage } from '@quorvex/frame/queries'
import { Announced } from '@quorvex/platform/Announced'
import { Text, type TextProps } from '@quorvex/ui'

type FailureProps = { error: Error | null | undefined; variant?: TextProps['variant'] }

/** Why the last step didn't go through. */
export function Failure({ error, variant }: FailureProps) {
  if (!error) return null
  return (
    <Announced urgent>
      <Text variant={variant} color="negative">
        {errorMessage(error)}
      </Text>
    </Announced>
  )
}
