/*
 * Shows the game selection that fits the contest's type: many outcomes across games for a
 * competition, a single game for squares. Both variants wait for the leagues to load. No component
 * here keeps state of its own: they read the form and write choices back through its setters, so
 * the summary, the pickers and the lists follow the same values.
 */
import { formatCount } from '@quorvex/exchange/engagements'
import { DateStrip } from '@quorvex/exchange/schedule'
import { LoadingErrorCard } from '@quorvex/frame'
import { formatLocalDate } from '@quorvex/frame/dates'
import { Button, Card, Field, HStack, ListRow, Spinner, Text, VStack } from '@quorvex/ui'
import type { ComponentType } from 'react'
import { type CreateType, isPickem, modeOf } from '../form/fields'
import type { CreateForm } from '../form/useCreateForm'
import { GamePicker } from '../selections/GamePicker'
import { groupByGame, pickCapacity } from '../selections/selections'
import { LeaguePicker } from './LeaguePicker'

/**
 * The Record type makes the compiler demand a component for each CreateType.
 */
const CHOICES: Record<CreateType, ComponentType<{ form: CreateForm }>> = {
  competition: SelectionChoice,
  squares: GameChoice,
}

/** Lets the organiser choose the games that the contest is played on. */
export function GamesStep({ form }: { form: CreateForm }) {
  // A form without a type yet is treated as a competition.
  const { type = 'competition', leaguesQuery } = form
  const Choice = CHOICES[type]
  // Only a failed first load ends up here. Once leagues have been loaded, a failed refetch leaves
  // isLoadingError false and the choice stays on screen.
  if (leaguesQuery.isLoadingError) {
    return <LoadingErrorCard message="The leagues didn’t load." onRetry={leaguesQuery.refetch} />
  }
  if (leaguesQuery.isPending) return <Spinner />
  return <Choice form={form} />
}

/**
 * The picker hands back a whole list, which replaces the form's selections. The summary card is
 * shown only while that list has entries.
 */
function SelectionChoice({ form }: { form: CreateForm }) {
  const { extras, leagueId, schedule, patchExtras } = form
  return (
    <VStack gap="lg">
      <LeaguePicker form={form} />
      {extras.selections.length > 0 && <ChosenSelections form={form} />}
      <GamePicker
        leagueId={leagueId}
        schedule={schedule}
        selected={extras.selections}
        onChange={selections => patchExtras({ selections })}
        mode={modeOf(extras)}
      />
    </VStack>
  )
}

function ChosenSelections({ form }: { form: CreateForm }) {
  const { fields, extras, patchExtras, setPickCount } = form
  const { selections, max_pick_count } = extras
  // Counts distinct pairs of game and market, not outcomes. Both sides of a game's spread plus the
  // over of its total are 3 selections but 2 markets, so the hint says up to 2 picks.
  const markets = pickCapacity(selections)
  return (
    <Card tone="accent" padding="md" gap="md">
      <HStack gap="sm">
        <Text variant="bodyMedium" style={{ flex: 1 }}>
          {[
            formatCount(groupByGame(selections).length, 'contest'),
            formatCount(markets, 'market'),
            formatCount(selections.length, 'selection'),
          ].join(' · ')}
        </Text>
        <Button
          title="Clear"
          size="sm"
          variant="secondary"
          onPress={() => patchExtras({ selections: [] })}
        />
      </HStack>
      {isPickem(fields) && (
        <Field
          testID="create-max-picks"
          label="Picks per player"
          hint={`Up to ${markets} — an entry picks one side of each market.`}
          keyboardType="number-pad"
          value={max_pick_count}
          onChangeText={setPickCount}
        />
      )}
    </Card>
  )
}

/**
 * The date strip sets the day on the form's schedule, and the list of games reads from that same
 * schedule.
 */
function GameChoice({ form }: { form: CreateForm }) {
  const { days, date, setDate } = form.schedule
  return (
    <VStack gap="lg">
      <Text variant="caption" color="textSecondary">
        Squares pay out on each period's score, so the board needs one game.
      </Text>
      <LeaguePicker form={form} />
      <DateStrip days={days} value={date} onChange={setDate} />
      <Games form={form} />
    </VStack>
  )
}

/**
 * Pressing a row overwrites extras.game, so the form holds one game at most.
 */
function Games({ form }: { form: CreateForm }) {
  const { schedule, extras, patchExtras } = form
  const { error, refetch, isLoading } = schedule
  // Show all games of the day: the filters of the pick'em's game picker don't apply here. Leave out games
  // without a start time, because the auction closes around kickoff.
  const events = schedule.all.filter(({ scheduled_datetime }) => scheduled_datetime)
  // Failure and loading are handled before the empty list. Otherwise a schedule that has no games
  // yet could be reported as a day without games.
  if (error) return <LoadingErrorCard message="The games didn’t load." onRetry={refetch} />
  if (isLoading) return <Spinner />
  // This also covers a day whose games all lack a start time, since those were filtered out.
  if (events.length === 0) {
    return (
      <Text variant="caption" color="textSecondary">
        No upcoming games on this day.
      </Text>
    )
  }
  // Ids are turned into strings both when stored and when compared, so a numeric event_id still
  // matches the chosen game. The kickoff is stored in milliseconds; the filter has removed games
  // without a time, so the empty fallback only satisfies the type.
  return (
    <Card padding="sm" gap="xs">
      {events.map(({ event_id, event_title, scheduled_datetime }) => (
        <ListRow
          key={event_id}
          testID={`create-event-${event_id}`}
          title={event_title ?? `Event ${event_id}`}
          subtitle={formatLocalDate(scheduled_datetime, 'dateTime')}
          selected={String(event_id) === extras.game?.event_id}
          onPress={() =>
            patchExtras({
              game: {
                event_id: String(event_id),
                kickoff: Date.parse(scheduled_datetime ?? ''),
              },
            })
          }
        />
      ))}
    </Card>
  )
}
