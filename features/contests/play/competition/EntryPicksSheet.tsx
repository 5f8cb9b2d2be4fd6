/*
 * Opens one entrant's picks in a sheet, under the standing that the caller passes in as `header`.
 * The standing shows at once, while the picks come from their own query and pass through error,
 * loading and loaded states. Picks that are still hidden keep their place in the list, with a hint
 * at when they will show.
 */
import { ApiError, type FieldPick, type ScoringMode } from '@quorvex/api'
import { formatCount, useFieldPicks } from '@quorvex/exchange/engagements'
import { formatAmericanAs, useOddsFormat } from '@quorvex/exchange/odds'
import {
  Badge,
  EmptyState,
  HStack,
  Icon,
  Sheet,
  Skeleton,
  StatRow,
  StatTile,
  Text,
  VStack,
} from '@quorvex/ui'
import type { EntryHeader, EntrySheetProps } from '../playProps'
import { resultBadge } from './picks'

/** The picks of one entrant, as far as others may see them. */
export function EntryPicksSheet(props: EntrySheetProps<'competition'>) {
  const { detail, playerId, header, visible, onClose } = props
  const field = useFieldPicks(detail.engagement.engagement_key, playerId, visible)
  return (
    <Sheet visible={visible} onClose={onClose} title={header.name || 'Entry'}>
      <VStack gap="lg">
        <Standing header={header} />
        {field.isLoadingError ? (
          <Unreadable error={field.error} />
        ) : field.isPending ? (
          <VStack gap="sm">
            <Skeleton.Text />
            <Skeleton.Text />
            <Skeleton.Text />
          </VStack>
        ) : (
          <Picks picks={field.data.picks ?? []} scoringMode={field.data.scoring_mode} />
        )}
      </VStack>
    </Sheet>
  )
}

function Standing({ header }: { header: EntryHeader }) {
  // `place` is compared with undefined, while an empty `secondary` or `meta` is simply left out. A
  // secondary value without a label still gets a blank one, since the tile is always handed a
  // label.
  const { place, scoreLabel, score, secondaryLabel = ' ', secondary, secondaryTone, meta } = header
  return (
    <VStack gap="sm">
      <StatRow>
        {place !== undefined && <StatTile label="Place" value={`#${place}`} />}
        <StatTile label={scoreLabel} value={score} />
        {secondary && <StatTile label={secondaryLabel} value={secondary} tone={secondaryTone} />}
      </StatRow>
      {meta && (
        <Text variant="caption" color="textSecondary">
          {meta}
        </Text>
      )}
    </VStack>
  )
}

function Unreadable({ error }: { error: Error }) {
  // A 403 is an answer about access, not a breakdown, so it invites the player to join instead of
  // suggesting another try. Other errors, including those that aren't an `ApiError`, get the
  // general message below.
  if (error instanceof ApiError && error.status === 403) {
    return (
      <EmptyState
        icon="users"
        title="Only entrants can see this"
        description="Join this contest to see what everyone else took."
      />
    )
  }
  return (
    <EmptyState
      icon="triangle-alert"
      title="Couldn't load these picks"
      description="Something went wrong on our end. Try again in a moment."
    />
  )
}

/**
 * `scoringMode` only selects the sentence that explains hidden picks: 'wins' speaks of kickoff,
 * and any other mode, or none, speaks of wagers settling.
 */
function Picks({ picks, scoringMode }: { picks: FieldPick[]; scoringMode?: ScoringMode }) {
  if (picks.length === 0) {
    return <EmptyState icon="users" title="No picks yet" description="This entry is still empty." />
  }
  // With 5 picks of which 2 are hidden, `shown` is 3: the explanation appears and the footer reads
  // "3 of 5 picks shown". With none hidden, the explanation goes and the footer is a plain count.
  const shown = picks.filter(pick => !pick.hidden).length
  return (
    <VStack gap="md">
      {shown < picks.length && (
        <Text variant="caption" color="textSecondary">
          {scoringMode === 'wins'
            ? 'Picks open up as each game kicks off, once they can no longer be changed.'
            : 'Wagers stay hidden until they settle — a live game could still be traded on.'}
        </Text>
      )}
      {picks.map(pick =>
        pick.hidden ? (
          <HiddenPick key={pick.competition_pick_id} reason={pick.hidden_reason} />
        ) : (
          <Pick key={pick.competition_pick_id} pick={pick} />
        ),
      )}
      <Text variant="caption" color="textSecondary" align="center">
        {shown < picks.length
          ? `${shown} of ${picks.length} picks shown`
          : formatCount(picks.length, 'pick')}
      </Text>
    </VStack>
  )
}

function Pick({ pick }: { pick: FieldPick }) {
  // The title falls back to the outcome's hash, so a row is never nameless. Odds are tested by
  // type and not by truthiness, which leaves them out when they are missing or null; the badge
  // waits for a result.
  const { contract_title, contract_subtitle, order_context_hash, odds_at_pick, result_ind } = pick
  const oddsFormat = useOddsFormat()
  return (
    <HStack gap="sm">
      <VStack gap="none" flex={1}>
        <Text variant="bodyMedium" numberOfLines={1}>
          {contract_title ?? order_context_hash}
        </Text>
        {contract_subtitle && (
          <Text variant="caption" color="textSecondary" numberOfLines={1}>
            {contract_subtitle}
          </Text>
        )}
      </VStack>
      {typeof odds_at_pick === 'number' && (
        <Text variant="num">{formatAmericanAs(odds_at_pick, oddsFormat)}</Text>
      )}
      {result_ind && <Badge {...resultBadge(result_ind)} />}
    </HStack>
  )
}

function HiddenPick({ reason }: { reason?: string }) {
  // Only 'not_started' promises kickoff. Any other reason, or none at all, is shown as waiting for
  // grading.
  const hasNotStarted = reason === 'not_started'
  return (
    <HStack gap="sm">
      <Icon name={hasNotStarted ? 'clock' : 'lock'} size={16} color="textTertiary" />
      <Text color="textSecondary">{hasNotStarted ? 'Shows at kickoff' : 'Shows once graded'}</Text>
    </HStack>
  )
}
