import { Announced } from '@quorvex/platform/Announced'
import { Spinner, Text, VStack } from '@quorvex/ui'
import { BlockedPage } from './BlockedPage'
import { useBlockedPage } from './redirectPage'

/** Shown while a transfer waits for the service or for the provider. */
export function TransferProgress({ message }: { message: string }) {
  const isBlocked = useBlockedPage() !== undefined
  return (
    <VStack gap="lg" paddingY="2xl" align="center">
      <Spinner size="large" />
      {isBlocked ? (
        <BlockedPage />
      ) : (
        <Announced>
          <Text align="center">{message}</Text>
        </Announced>
      )}
    </VStack>
  )
}
