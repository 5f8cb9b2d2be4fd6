import { Spinner, Text, VStack } from '@quorvex/ui'
import { BlockedPage } from './BlockedPage'

/** Stands while nobody but the service or the provider can do anything. */
export function TransferProgress({ message }: { message: string }) {
  return (
    <VStack gap="lg" paddingY="2xl" align="center">
      <Spinner size="large" />
      <Text align="center" role="status">
        {message}
      </Text>
      <BlockedPage />
    </VStack>
  )
}
