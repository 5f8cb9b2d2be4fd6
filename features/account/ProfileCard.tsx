/*
 * Shows the player's profile as rows, some of which can be edited in place. The editable rows take
 * their value from `player` and pass changes to the hooks in `profileUpdates`, whose pending state
 * comes back as `saving`. The date of birth and username rows also keep a copy of the draft,
 * because they check it during typing. Identity verification locks the name, date of birth and
 * email rows. The phone number is only displayed.
 */
import type { CurrentPlayer } from '@quorvex/api'
import {
  dobProblem,
  dobToISO,
  formatDobDisplay,
  isDobValid,
  MIN_AGE,
  maskDob,
  useAvailability,
} from '@quorvex/frame/profileRules'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Divider, Text } from '@quorvex/ui'
import { router } from 'expo-router'
import { useState } from 'react'
import { EditableRow, ProfileRow } from './EditableRow'
import { useUpdateDob, useUpdateName, useUpdateUsername } from './profileUpdates'
import { Section } from './Section'

type PlayerProps = { player: CurrentPlayer }

/**
 * `NameRows` ends with a divider of its own, which is why none stands between it and `DobRow`.
 */
export function ProfileCard({ player }: PlayerProps) {
  return (
    <Section title="Profile">
      <NameRows player={player} />
      <DobRow player={player} />
      <Divider />
      <UsernameRow player={player} />
      <Divider />
      <EmailRow player={player} />
      <Divider />
      <ProfileRow label="Phone" value={player.phone ?? ''} />
    </Section>
  )
}

/**
 * Both rows share one mutation, so saving either name shows both as saving. Each row passes just
 * its own name, and `useUpdateName` adds the other one before sending.
 */
function NameRows({ player }: PlayerProps) {
  const { first_name = '', last_name = '', vouched_status } = player
  const updateName = useUpdateName()
  // An undefined `lockedReason` leaves the row editable. `as const` keeps `autoCapitalize` typed
  // as the literal 'words' instead of any string.
  const row = {
    lockedReason:
      vouched_status === 'verified' ? 'Locked — it must match your verified ID' : undefined,
    saving: updateName.isPending,
    autoCapitalize: 'words',
  } as const
  return (
    <>
      <EditableRow
        label="First name"
        value={first_name}
        onSave={typed => updateName.mutate({ first_name: typed })}
        {...row}
      />
      <Divider />
      <EditableRow
        label="Last name"
        value={last_name}
        onSave={typed => updateName.mutate({ last_name: typed })}
        {...row}
      />
      <Divider />
    </>
  )
}

/**
 * Validates the date during typing. The error, the Save button and the saved value are all based
 * on the masked text, so they can't disagree about which date is meant.
 */
function DobRow({ player }: PlayerProps) {
  const [draft, setDraft] = useState('')
  const updateDob = useUpdateDob()
  // Players type the slashes themselves here. Add the missing zeros to a date such as "1/5/1990".
  const typed = maskDob(draft)
  // Ignores the text that `EditableRow` passes and converts the masked date instead: "1/5/1990"
  // becomes "01/05/1990" and is sent as "1990-01-05". Nothing is sent if the text can't be
  // converted.
  const save = () => {
    const dob = dobToISO(typed)
    if (dob) updateDob.mutate(dob)
  }
  return (
    <EditableRow
      label="Date of birth"
      value={formatDobDisplay(player.dob)}
      placeholder="MM/DD/YYYY"
      lockedReason={
        player.vouched_status === 'verified' ? 'Locked after identity verification' : undefined
      }
      saving={updateDob.isPending}
      hint={`You must be ${MIN_AGE} or older.`}
      error={dobProblem(typed)}
      canSave={isDobValid(typed)}
      onDraftChange={setDraft}
      onSave={save}
    />
  )
}

/**
 * Checks the availability of a name while the player types it. Save is blocked only once the name
 * is known to be taken, so it can be pressed before the check has answered. A refusal by the
 * service is then explained by `useUpdateUsername`.
 */
function UsernameRow({ player }: PlayerProps) {
  const { username = '' } = player
  const [draft, setDraft] = useState('')
  const updateUsername = useUpdateUsername()
  // Without the trim, the current username followed by a space would count as a new name.
  const typed = draft.trim()
  // The last argument is true for an empty draft and for the player's own username, where there is
  // nothing to check.
  const { checking, available, taken } = useAvailability(
    'username',
    draft,
    typed === '' || typed === username,
  )
  // Cancelling empties the draft, so that the abandoned name no longer counts as typed here.
  return (
    <EditableRow
      label="Username"
      value={username}
      saving={updateUsername.isPending}
      canSave={!taken}
      onDraftChange={setDraft}
      onCancel={() => setDraft('')}
      onSave={name => updateUsername.mutate(name)}
    >
      {checking && <Text variant="caption">Checking…</Text>}
      {taken && (
        <Announced>
          <Text variant="caption" color="negative">
            That username is taken. Try another.
          </Text>
        </Announced>
      )}
      {available && (
        <Announced>
          <Text variant="caption" color="positive">{`@${typed} is available.`}</Text>
        </Announced>
      )}
    </EditableRow>
  )
}

/** Leads to the profile wizard to change the address, because a new one has to be confirmed with a code. */
function EmailRow({ player: { email = '', verified, vouched_status } }: PlayerProps) {
  // Any status other than 'unverified' locks the email, including a missing one. The name and date
  // of birth rows lock only on 'verified'.
  const isOpen = vouched_status === 'unverified'
  return (
    <ProfileRow
      label="Email"
      value={email}
      note={
        email !== '' &&
        !verified && (
          <Text variant="caption" color="warning">
            Not confirmed
          </Text>
        )
      }
      lockedReason={isOpen ? undefined : 'Locked after identity verification'}
    >
      {isOpen && (
        <Button
          title={email ? 'Change' : 'Add'}
          aria-label={email ? 'Change email' : 'Add email'}
          variant="link"
          onPress={() => router.push('/(onboarding)/profile?edit=1')}
        />
      )}
    </ProfileRow>
  )
}
