/*
 * Offers an invitation in three ways: sharing the link, copying the link or copying the code. The
 * link is built from the code, so both lead to the same group. Both copy actions go through
 * `copy`, which turns the result into one toast at most.
 */
import { Button, Card, Divider, HStack, Icon, Sheet, Text, toast, VStack } from '@quorvex/ui'
import { CANONICAL_HOST } from '../../links/links'
import { useShare } from '../../sharing/useShare'
import { copyText } from './copyText'

type InviteSheetProps = {
  visible: boolean
  onClose: () => void
  groupName: string
  inviteCode: string
}

/** Shares the invitation to a group, as a link or as a code to read out. */
export function InviteSheet({ visible, onClose, groupName, inviteCode }: InviteSheetProps) {
  const share = useShare()
  // The code is the last part of the path, and `JoinGroupScreen` reads it back from its `code`
  // parameter. For ABCD2345 the path is `/join/ABCD2345`.
  const link = `${CANONICAL_HOST}/join/${inviteCode}`
  const invitation = { title: groupName, message: `Join ${groupName} on Quorvex`, link }
  return (
    <Sheet visible={visible} onClose={onClose} title={`Invite to ${groupName}`} size="compact">
      <VStack gap="md">
        <Text color="textSecondary">
          Anyone with this link can join. Send it to the group chat.
        </Text>
        <Button
          title="Share invite link"
          variant="save"
          leftIcon="share"
          fullWidth
          onPress={() => void share(invitation)}
        />
        <Button
          title="Copy link"
          variant="secondary"
          fullWidth
          onPress={() => void copy('Link', link)}
        />
        <Divider />
        <Text variant="label" color="textSecondary">
          OR READ OUT THE CODE
        </Text>
        <Card tone="sunken" onPress={() => void copy('Code', inviteCode)}>
          <HStack justify="space-between">
            <Text variant="h2" numeric style={{ letterSpacing: 4 }}>
              {inviteCode}
            </Text>
            <Icon name="copy" color="textSecondary" />
          </HStack>
        </Card>
        <Text variant="caption" color="textSecondary">
          No account needed to open the link — they can see the group before joining.
        </Text>
      </VStack>
    </Sheet>
  )
}

async function copy(what: 'Link' | 'Code', text: string) {
  // `copyText` reports a failed copy in its result instead of throwing, so the callers can ignore
  // the promise.
  const { copied, shared } = await copyText(text)
  // When copying failed but the share sheet opened, no toast appears: the player has already been
  // offered the text there, and closing that sheet isn't an error. Only when neither worked does
  // the error show.
  if (copied) toast.success(`${what} copied`)
  else if (!shared) toast.error(`Could not copy the ${what.toLowerCase()}`)
}
