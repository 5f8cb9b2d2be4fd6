/*
 * Shows a spinner with the message, or with `BlockedPageNotice` in its place while `redirectPage`
 * holds a blocked URL. Opening that page again clears the URL, which brings the message back.
 */
import { Announced } from '@quorvex/platform/Announced'
import { Spinner, Text, VStack } from '@quorvex/ui'
import { BlockedPageNotice } from './BlockedPageNotice'
import { useBlockedUrl } from './redirectPage'

/** Shown while a transfer waits for the service or for the provider. */
export function TransferProgress({ message }: { message: string }) {
  const isBlocked = useBlockedUrl() !== undefined
  return (
    <VStack gap="lg" paddingY="2xl" align="center">
      <Spinner size="large" />
      {isBlocked ? (
        <BlockedPageNotice />
      ) : (
        <Announced>
          <Text align="center">{message}</Text>
        </Announced>
      )}
    </VStack>
  )
}
