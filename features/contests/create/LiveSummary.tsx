/*
 * Renders a card that is derived entirely from the form, so it follows each change without state
 * of its own. Until a type is chosen it shows a hint; after that it shows the texts and badges,
 * and for types played on selections also a shortened list of what was picked.
 */
import { formatCount } from '@quorvex/exchange/engagements'
import { Badge, Card, Divider, HStack, SectionHeader, Text, VStack } from '@quorvex/ui'
import { selectionsOf, TYPE_RULES } from './form/fields'
import type { CreateForm } from './form/useCreateForm'
import { type ContestSelection, groupByGame } from './selections/selections'
import { formatIdentity } from './steps/formats'

/**
 * Limits the rows, not the counts: the line above them still gives the full totals.
 */
const MAX_GROUPS = 8

/** Summarises the contest so far, beside the steps. */
export function LiveSummary({ form }: { form: CreateForm }) {
  const { fields, type, shared, marketType } = form
  // Past this check `type` is defined, which the lookup in `TYPE_RULES` below relies on.
  if (!type) {
    return (
      <Card>
        <Text variant="caption" color="textSecondary">
          Choose a contest type and a summary of it will build up here.
        </Text>
      </Card>
    )
  }
  // Trimmed first, so that a description of nothing but spaces takes up no line.
  const description = shared.description.trim()
  return (
    <Card gap="md">
      <SectionHeader title="So far" />
      <Text variant="h3">{shared.title.trim() || 'Untitled contest'}</Text>
      {description !== '' && (
        <Text variant="caption" color="textSecondary">
          {description}
        </Text>
      )}
      <Divider />
      <HStack gap="xs" style={{ flexWrap: 'wrap' }}>
        <Badge size="sm" label={formatIdentity(fields).label} />
        {marketType === 'FOR_MONEY' ? (
          <Badge size="sm" label="Real money" tone="primary" />
        ) : (
          <Badge size="sm" label="Free play" />
        )}
        {shared.invite_only && <Badge size="sm" label="Invite only" />}
      </HStack>
      {TYPE_RULES[type].playedOn === 'selections' && (
        <>
          <Divider />
          <Selections selections={selectionsOf(fields)} />
        </>
      )}
    </Card>
  )
}

function Selections({ selections }: { selections: ContestSelection[] }) {
  // `contest_id` becomes the key of each row, so no two groups may share one.
  const groups = groupByGame(selections)
  if (groups.length === 0) {
    return (
      <Text variant="caption" color="textSecondary">
        No selections chosen yet.
      </Text>
    )
  }
  // With 11 groups, eight rows are shown and this is 3. With eight or fewer it is zero or
  // negative, and the closing line is left out.
  const left = groups.length - MAX_GROUPS
  return (
    <VStack gap="sm">
      <Text variant="label">
        {formatCount(selections.length, 'selection')} · {formatCount(groups.length, 'contest')}
      </Text>
      {groups.slice(0, MAX_GROUPS).map(group => (
        <HStack key={group.contest_id} gap="sm">
          <Text variant="caption" color="textSecondary" numberOfLines={1} style={{ flex: 1 }}>
            {group.title}
          </Text>
          <Badge size="sm" label={String(group.selections.length)} />
        </HStack>
      ))}
      {left > 0 && (
        <Text variant="caption" color="textSecondary">
          and {left} more
        </Text>
      )}
    </VStack>
  )
}
