/*
 * Shows the organiser what is about to be created, and then how far the creation has come. The
 * step keeps no state of its own: the form supplies the terms, and the caller supplies the tasks
 * and the error. The summary is drawn on every render, the selections only if there are some, and
 * the progress card once a task has left the pending state. Nothing here submits or changes the
 * form.
 */
import { money } from '@quorvex/exchange/engagements'
import { parseAmount } from '@quorvex/exchange/money'
import { Announced } from '@quorvex/platform/Announced'
import {
  Badge,
  Box,
  Card,
  Divider,
  HStack,
  Icon,
  KeyValueRow,
  Spinner,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { isPickem, selectionsOf } from '../form/fields'
import type { CreateForm } from '../form/useCreateForm'
import { type ContestSelection, groupByGame, type MarketKind } from '../selections/selections'
import type { SubmitTask } from '../useCreateContest'
import { formatIdentity } from './formats'

type ReviewStepProps = { form: CreateForm; tasks: SubmitTask[]; error?: string }

export function ReviewStep({ form, tasks, error }: ReviewStepProps) {
  const selections = selectionsOf(form.fields)
  // An empty list and a list of pending tasks both keep the progress card hidden. The error is
  // drawn inside that card, so it appears only together with the tasks.
  const hasBegun = tasks.some(({ state }) => state !== 'pending')
  return (
    <VStack gap="lg">
      <Summary form={form} />
      {selections.length > 0 && <Selections selections={selections} />}
      {hasBegun && <Progress tasks={tasks} error={error} />}
    </VStack>
  )
}

/**
 * The form holds the entry cost as typed text. The `|| 0` turns an unusable result such as NaN
 * into zero before it is formatted, and a FREE market type skips the amount altogether.
 */
function Summary({ form }: { form: CreateForm }) {
  const { fields, shared, extras, marketType, upload } = form
  const { title, description, entry_cost, capacity, invite_only } = shared
  // Trimmed, so that a code of spaces counts as none: the filter then drops the empty string and
  // the row reads "Invite only" with no dangling dot. With the code ABC it reads "Invite only ·
  // ABC". An open contest does not show its code here.
  const code = shared.competition_code.trim()
  return (
    <Card gap="sm">
      <Text variant="h3">{title.trim() || 'Untitled contest'}</Text>
      {description.trim() !== '' && (
        <Text variant="caption" color="textSecondary">
          {description.trim()}
        </Text>
      )}
      <Divider />
      <VStack gap="none">
        <KeyValueRow label="Format" value={formatIdentity(fields).label} />
        <KeyValueRow
          label="Entry"
          value={marketType === 'FREE' ? 'Free play' : money(parseAmount(entry_cost) || 0)}
        />
        <KeyValueRow label="Capacity" value={`${capacity} players`} />
        {isPickem(fields) && <KeyValueRow label="Picks each" value={extras.max_pick_count} />}
        <KeyValueRow
          label="Visibility"
          value={
            invite_only ? ['Invite only', code].filter(Boolean).join(' · ') : 'Open to everyone'
          }
        />
      </VStack>
      {upload.problem && (
        <Announced urgent>
          <Text variant="caption" color="negative">
            {upload.problem}
          </Text>
        </Announced>
      )}
    </Card>
  )
}

/**
 * The Record type demands a label for every kind, so a new kind does not compile until it is named
 * here.
 */
const KIND_BADGES: Record<MarketKind, string> = { future: 'Future', fight: 'Match', game: 'Game' }

/**
 * The header badge counts selections, not groups: two games with three selections each give two
 * blocks under a badge of 6.
 */
function Selections({ selections }: { selections: ContestSelection[] }) {
  return (
    <Card title="Selections" headerRight={<Badge label={String(selections.length)} />} gap="md">
      {groupByGame(selections).map(group => (
        <VStack key={group.contest_id} gap="xs">
          <HStack gap="sm">
            <Text variant="label" style={{ flex: 1 }}>
              {group.title}
            </Text>
            <Badge size="sm" label={KIND_BADGES[group.kind]} />
          </HStack>
          {group.selections.map(selection => (
            <Text key={selection.order_context_hash} variant="caption" color="textSecondary">
              {selection.title}
            </Text>
          ))}
        </VStack>
      ))}
    </Card>
  )
}

/**
 * Rows are keyed by label, so two tasks in one list must not share a label. After a failure the
 * failed row turns red, while those behind it stay faded because they are still pending.
 */
function Progress({ tasks, error }: Omit<ReviewStepProps, 'form'>) {
  return (
    <Card title="Opening this contest" gap="sm">
      {tasks.map(({ label, state }) => (
        <HStack key={label} gap="sm" style={state === 'pending' && { opacity: 0.5 }}>
          <TaskMark state={state} />
          <Text color={state === 'failed' ? 'negative' : 'text'} style={{ flex: 1 }}>
            {label}
          </Text>
        </HStack>
      ))}
      {error && (
        <Announced urgent>
          <Box padding="md" radius="md" background="surfaceMuted">
            <Text testID="create-error" color="negative">
              {error}
            </Text>
          </Box>
        </Announced>
      )}
    </Card>
  )
}

/**
 * The fixed box of 20 by 20 keeps the labels in line while the mark changes from a dot of 8 to a
 * spinner or an icon of 18.
 */
function TaskMark({ state }: Pick<SubmitTask, 'state'>) {
  const { colors } = useTheme().theme
  return (
    <Box align="center" justify="center" style={{ width: 20, height: 20 }}>
      {state === 'running' && <Spinner size="small" />}
      {state === 'done' && <Icon name="check" size={18} color="positive" />}
      {state === 'failed' && <Icon name="circle-alert" size={18} color="negative" />}
      {state === 'pending' && (
        <Box
          style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: colors.textTertiary }}
        />
      )}
    </Box>
  )
}
