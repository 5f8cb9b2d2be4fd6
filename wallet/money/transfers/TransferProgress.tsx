import { Announced } from '@quorvex/platform/Announced'
import { Spinner, Text, VStack } from '@quorvex/ui'
import { BlockedPage } from './BlockedPage'
import { useBlockedPage } from './redirectPage'

/** Stands while nobody but the service or the provider can do anything. */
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
