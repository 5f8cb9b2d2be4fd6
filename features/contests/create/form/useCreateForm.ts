import { useCodeCheck } from '@quorvex/exchange/engagements'
import { parseAmount } from '@quorvex/exchange/money'
import { useScheduleBrowser } from '@quorvex/exchange/schedule'
import { useNow } from '@quorvex/frame/dates'
import { useLeagues } from '@quorvex/frame/player'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { useUpload } from '@quorvex/ui'
import { useState } from 'react'
import { useGameEvents } from '../../games'
import { ALLOWED_GROUPS, isPickable, type PlayMode, pickCapacity } from '../selections/selections'
import { competitionClosingTimes, squaresClosingTime } from './closing'
import {
  type ContestFields,
  type CreateExtras,
  type CreateShared,
  type CreateType,
  EMPTY_EXTRAS,
  emptyShared,
  modeOf,
  TYPE_RULES,
} from './fields'
import { formIssues } from './issues'
import { marketTypeOf, payloadOf } from './payload'
import { type StepId, stepsFor } from './steps'

export type CreateForm = ReturnType<typeof useCreateForm>

/** Holds what an organiser enters for a new contest, and derives everything else from it. */
export function useCreateForm() {
  const [typed, setTyped] = useState<ContestFields>(() => ({
    shared: emptyShared(serviceTime().getTime()),
    extras: EMPTY_EXTRAS,
  }))
  const [isPickCountTyped, setIsPickCountTyped] = useState(false)
  const upload = useUpload()
  const { type } = typed
  const typeRules = type && TYPE_RULES[type]
  const codeCheck = useCodeCheck(typed.shared.competition_code)
  const codeAvailable = codeCheck.kind === 'idle' || codeCheck.kind === 'available'

  const leaguesQuery = useLeagues()
  const leagues = (leaguesQuery.data ?? []).filter(
    ({ sport }) => !typeRules?.sport || sport?.trim().toLowerCase() === typeRules.sport,
  )
  const offered = leagues.map(({ league_id }) => String(league_id))
  // A league chosen for another format may not be offered for this one.
  const league_id = offered.find(each => each === typed.extras.league_id)
  const leagueId = league_id ?? offered[0]
  // Squares boards use the same rule as a pick'em: only games that haven't started can be chosen.
  const mode = type === 'competition' ? modeOf(typed.extras) : 'pickem'
  const schedule = useScheduleBrowser(type && leagueId, { groups: ALLOWED_GROUPS[mode] })

  // While the organiser is still choosing, games can start or be postponed.
  // Those are dropped from the contest.
  const { selections: chosen, game: chosenGame } = typed.extras
  const scoredGame = chosenGame && {
    contest_id: chosenGame.event_id,
    contest_type: 'team' as const,
    scheduled_datetime: new Date(chosenGame.kickoff).toISOString(),
  }
  const games = scoredGame ? [...chosen, scoredGame] : chosen
  const events = useGameEvents(
    games.map(({ contest_id, contest_type }) => ({ id: contest_id, type: contest_type })),
  )
  const now = useNow(games.map(({ scheduled_datetime }) => scheduled_datetime))
  const isStillOpen = (game: (typeof games)[number], mode: PlayMode) =>
    isPickable(game, mode, now, events.get(game.contest_id))
  const selections = chosen.filter(selection => isStillOpen(selection, modeOf(typed.extras)))
  const game = scoredGame && isStillOpen(scoredGame, 'pickem') ? chosenGame : undefined
  const markets = pickCapacity(selections)
  const max_pick_count =
    isPickCountTyped || markets === 0 ? typed.extras.max_pick_count : String(markets)
  const extras = { ...typed.extras, league_id, selections, game, max_pick_count }

  const closes = competitionClosingTimes(extras, now)
  const squaresClose = game && squaresClosingTime(game.kickoff, extras.squares_close_offset)

  // The closing time depends only on the choices for this format, not on those made for another one.
  const closesAt = typeRules?.playedOn === 'game' ? squaresClose : closes.impliedClose
  const shared = closesAt
    ? { ...typed.shared, scheduled_datetime: new Date(closesAt).toISOString() }
    : typed.shared
  const fields = { type, shared, extras }

  const lockNow = useNow(shared.scheduled_datetime)
  const issues = formIssues(fields, { codeAvailable, now: lockNow })
  const patchShared = (changes: Partial<CreateShared>) =>
    setTyped(before => ({ ...before, shared: { ...before.shared, ...changes } }))
  const patchExtras = (changes: Partial<CreateExtras>) =>
    setTyped(before => ({ ...before, extras: { ...before.extras, ...changes } }))

  return {
    fields,
    type,
    setType: (next: CreateType) => {
      setTyped(before => ({ ...before, type: next }))
      const { defaultCost } = TYPE_RULES[next]
      const isFree = !(parseAmount(shared.entry_cost) > 0)
      if (defaultCost && isFree) patchShared({ entry_cost: defaultCost })
    },
    shared,
    patchShared,
    extras,
    patchExtras,
    /** Sets the number of picks that the organiser typed. Before that, it equals the number of markets. */
    setPickCount: (max_pick_count: string) => {
      setIsPickCountTyped(true)
      patchExtras({ max_pick_count })
    },
    upload,
    marketType: marketTypeOf(fields),
    codeCheck,
    ...closes,
    squaresClose,
    leagues,
    leagueId,
    leaguesQuery,
    schedule,
    steps: stepsFor(type),
    issues,
    errorsForStep: (step: StepId) =>
      issues.filter(issue => issue.step === step).map(({ message }) => message),
    buildPayload: () => payloadOf(fields, serviceTime().getTime()),
  }
}
