/*
 * Renders the invite code input with a badge and a message for the state of its check. It holds no
 * state: the parent supplies the code and the check, and receives edits through onChange.
 */
import type { CodeCheck } from '@quorvex/exchange/engagements'
import { Badge, type BadgeProps, Field, HStack, Text, VStack } from '@quorvex/ui'

type InviteCodeFieldProps = { code: string; onChange: (code: string) => void; check: CodeCheck }

/**
 * Kinds without an entry, such as idle, show no badge.
 */
const BADGES: Partial<Record<CodeCheck['kind'], BadgeProps>> = {
  checking: { label: 'Checking…' },
  available: { label: 'Available', tone: 'positive' },
  taken: { label: 'Taken', tone: 'negative' },
}

/**
 * Used twice: as the visible text beside the badge and as the input's accessible name.
 */
const LABEL = 'Invite code (optional)'

/**
 * The hint appears only while the check is idle, an error whenever the check carries a reason.
 */
export function InviteCodeField({ code, onChange, check }: InviteCodeFieldProps) {
  const badge = BADGES[check.kind]
  return (
    <VStack gap="xs">
      <HStack gap="sm" style={{ minHeight: 20 }}>
        <Text variant="label" color="textSecondary" style={{ flex: 1 }}>
          {LABEL}
        </Text>
        {badge && <Badge size="sm" {...badge} />}
      </HStack>
      <Field
        testID="create-invite-code"
        aria-label={LABEL}
        placeholder="Leave blank to generate one"
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={20}
        value={code}
        onChangeText={onChange}
        hint={
          check.kind === 'idle' &&
          'Letters and numbers only. Not case sensitive — "Pickem" and "pickem" are the same code.'
        }
        error={'reason' in check ? check.reason : undefined}
      />
    </VStack>
  )
}
