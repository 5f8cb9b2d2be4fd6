/*
 * Collects player ids and an optional message in a sheet and sends them as one invitation. The
 * typed text lives in this component's state and is cleared only on success, so after a failure it
 * is still there to send again. While a request is pending the sheet gives no closed reason, even
 * if the contest stops accepting players meanwhile.
 */
import { useInviteToEngagement } from '@quorvex/exchange/engagements'
import { Button, Field, Fieldset, Sheet } from '@quorvex/ui'
import { useState } from 'react'
import { Failure } from '../Failure'

type InviteSheetProps = {
  engagementKey: string
  /** Whether the contest still accepts players. */
  acceptsPlayers: boolean
  visible: boolean
  onClose: () => void
}

export function InviteSheet({ engagementKey, acceptsPlayers, visible, onClose }: InviteSheetProps) {
  const invite = useInviteToEngagement()
  const [players, setPlayers] = useState('')
  const [message, setMessage] = useState('')
  // Empty parts are dropped, so ' 21,, 23 ' gives ['21', '23'], and commas alone give an empty
  // list, which disables the send button. Repeated ids are kept.
  const player_ids = players
    .split(',')
    .map(id => id.trim())
    .filter(Boolean)
  const send = () =>
    invite.mutate(
      {
        engagement_key: engagementKey,
        player_ids,
        message: message || undefined,
      },
      {
        onSuccess: onClose,
        // `OrganizerCard` keeps this component mounted while the sheet is hidden, so without
        // clearing, the old text would be there at the next opening.
        onSuccessAnywhere: () => {
          setPlayers('')
          setMessage('')
        },
      },
    )
  return (
    <Sheet
      visible={visible}
      closedReason={!acceptsPlayers && !invite.isPending && 'This contest takes no more players.'}
      onClose={onClose}
      title="Invite players"
      footer={
        <Button
          title="Send invitations"
          fullWidth
          disabled={player_ids.length === 0}
          loading={invite.isPending}
          onPress={send}
        />
      }
    >
      <Fieldset gap="md" isSending={invite.isPending}>
        <Field
          label="Player IDs"
          placeholder="900002, 900003"
          hint="Comma separated. Group and company invites are supported by the API too."
          value={players}
          onChangeText={setPlayers}
          autoCapitalize="none"
          autoCorrect={false}
        />
        <Field
          label="Message (optional)"
          placeholder="Come play!"
          value={message}
          onChangeText={setMessage}
        />
        <Failure error={invite.error} variant="caption" />
      </Fieldset>
    </Sheet>
  )
}
