/*
 * Shows how many picks are unsaved, with buttons to save or discard them and a failure below. It
 * holds no state: the caller passes the count and flags and does the work in the callbacks.
 */
import { formatCount } from '@quorvex/exchange/engagements'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Card, HStack, Text, VStack } from '@quorvex/ui'
import { Failure } from '../../Failure'

type UnsavedBarProps = {
  count: number
  /** Whether picks can still be saved. */
  isOpen: boolean
  isSaving: boolean
  failure: Error | null
  onSave: () => void
  onDiscard: () => void
}

export function UnsavedBar(props: UnsavedBarProps) {
  const { count, isOpen, isSaving, failure, onSave, onDiscard } = props
  // Hides the failure as well, since it is drawn inside the same block.
  if (count === 0) return null
  // While a save is in progress, its outcome is still open, so closed picks don't count as too
  // late yet. If picks remain when it ends, the caption becomes a warning and only Discard is
  // left.
  const isTooLate = !isOpen && !isSaving
  return (
    <VStack gap="sm">
      <Card padding="md">
        <HStack gap="sm">
          <VStack gap="none" flex={1}>
            <Announced isInitiallySilent>
              <Text variant="caption" color={isTooLate ? 'warning' : 'textSecondary'}>
                {isTooLate ? 'Picks are locked: not saved' : 'Unsaved'}
              </Text>
            </Announced>
            <Text variant="bodyMedium">{formatCount(count, 'pick')}</Text>
          </VStack>
          <Button title="Discard" size="sm" variant="ghost" onPress={onDiscard} />
          {!isTooLate && (
            <Button
              title="Save picks"
              size="sm"
              variant="save"
              loading={isSaving}
              onPress={onSave}
              testID="bracket-save"
            />
          )}
        </HStack>
      </Card>
      <Failure error={failure} />
    </VStack>
  )
}
