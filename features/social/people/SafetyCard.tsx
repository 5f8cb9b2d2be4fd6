/*
 * Lets the viewer block, unblock or report a player. The card keeps no block state of its own:
 * isBlocked comes from the parent and picks the button and the caption, while the mutation only
 * disables the button as it runs. Blocking asks for confirmation first, unblocking doesn't.
 * Reporting opens a sheet of reasons, and choosing one both sends the report and closes the sheet.
 */
import { useConfirm } from '@quorvex/frame'
import { Button, Card, HStack, ListRow, Sheet, spacing, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { useReport } from './queries'
import { useBlock } from './useBlock'

/**
 * The keys are sent to the service as the reason, and the values are the words in the sheet.
 * Rewording a value is harmless, but renaming a key changes what is sent. The rows follow the
 * order written here.
 */
const REASONS = {
  harassment: 'Harassment or abuse',
  spam: 'Spam or scams',
  impersonation: 'Pretending to be someone else',
  other: 'Something else',
}

type SafetyCardProps = { playerId: string; name: string; isBlocked: boolean }

export function SafetyCard({ playerId, name, isBlocked }: SafetyCardProps) {
  const confirm = useConfirm()
  const block = useBlock(playerId)
  const report = useReport()
  const [isReporting, setIsReporting] = useState(false)

  const askToBlock = async () => {
    const isSure = await confirm({
      title: `Block ${name}?`,
      message: `Neither of you will see the other's trades, profile or comments. ${name} is not told. You can undo this from their profile.`,
      confirmLabel: 'Block',
      destructive: true,
    })
    // Nothing is sent if the player cancels the dialog.
    if (isSure) block.mutate(true)
  }
  // Closes the sheet without waiting for the answer. The messages for success and failure are set
  // in useReport, so they don't depend on the sheet being open.
  const send = (reason: string) => {
    report.mutate({ target_type: 'player', target_id: playerId, reason })
    setIsReporting(false)
  }

  return (
    <Card tone="sunken" gap="md">
      <HStack gap="sm">
        {isBlocked ? (
          <Button
            title="Unblock"
            variant="secondary"
            disabled={block.isPending}
            onPress={() => block.mutate(false)}
            style={{ flex: 1 }}
          />
        ) : (
          <Button
            title="Block"
            variant="destructive"
            disabled={block.isPending}
            onPress={() => void askToBlock()}
            style={{ flex: 1 }}
          />
        )}
        <Button
          title="Report"
          variant="secondary"
          onPress={() => setIsReporting(true)}
          style={{ flex: 1 }}
        />
      </HStack>
      {isBlocked && (
        <Text variant="caption" color="textSecondary">
          {`You have blocked ${name}. Neither of you can see the other's trades, profile or comments.`}
        </Text>
      )}
      <Sheet
        visible={isReporting}
        onClose={() => setIsReporting(false)}
        title={`Report ${name}`}
        size="compact"
      >
        <VStack gap="none" style={{ marginHorizontal: -spacing.md }}>
          {Object.entries(REASONS).map(([reason, words]) => (
            <ListRow key={reason} title={words} chevron onPress={() => send(reason)} />
          ))}
        </VStack>
      </Sheet>
    </Card>
  )
}
