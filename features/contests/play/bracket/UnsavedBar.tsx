import { counted } from '@quorvex/exchange/engagements'
import { Button, Card, HStack, Text, VStack } from '@quorvex/ui'
import { Failure } from '../../Failure'

type UnsavedBarProps = {
  count: number
  isSaving: boolean
  failure: Error | null
  onSave: () => void
  onDiscard: () => void
}

export function UnsavedBar({ count, isSaving, failure, onSave, onDiscard }: UnsavedBarProps) {
  if (count === 0) return null
  return (
    <VStack gap="sm">
      <Card padding="md">
        <HStack gap="sm">
          <VStack gap="none" flex={1}>
            <Text variant="caption" color="textSecondary">
              Unsaved
            </Text>
            <Text variant="bodyMedium">{counted(count, 'pick')}</Text>
          </VStack>
          <Button title="Discard" size="sm" variant="ghost" onPress={onDiscard} />
          <Button
            title="Save picks"
            size="sm"
            variant="save"
            loading={isSaving}
            onPress={onSave}
            testID="bracket-save"
          />
        </HStack>
      </Card>
      <Failure error={failure} />
    </VStack>
  )
}
