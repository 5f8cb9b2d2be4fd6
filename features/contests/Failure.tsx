import { errorMessage } from '@quorvex/frame/queries'
import { AnnouncedOnce, Text, type TextProps } from '@quorvex/ui'

type FailureProps = { error: Error | null | undefined; variant?: TextProps['variant'] }

/** Shows why the last action failed, and announces it to screen readers. */
export function Failure({ error, variant }: FailureProps) {
  if (!error) return null
  const words = errorMessage(error)
  return (
    <AnnouncedOnce key={words} text={words}>
      <Text variant={variant} color="negative">
        {words}
      </Text>
    </AnnouncedOnce>
  )
}
