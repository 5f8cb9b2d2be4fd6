import { useCodeCheck } from '@quorvex/exchange/engagements'
import { typedAmount } from '@quorvex/exchange/money'
import { useLeagues } from '@quorvex/frame/player'
import { useState } from 'react'
import { pickCapacity } from '../selections/contracts'
import { competitionCloses, squaresCloseOf } from './closing'
import {
  BASES,
  type ContestFields,
  type CreateExtras,
  type CreateShared,
  type CreateType,
  EMPTY_EXTRAS,
  emptyShared,
} from './fields'
import { formIssues } from './issues'
import { marketTypeOf, payloadOf } from './payload'
import { type StepId, stepsFor } from './steps'
import { useEarliestClose } from './useEarliestClose'
import { useGameDay } from './useGameDay'

export type CreateForm = ReturnType<typeof useCreateForm>

/** Everything that an organiser enters for a new contest, for as long as the wizard is open. */
export function useCreateForm() {
  const earliestClose = useEarliestClose()
  const [fields, setFields] = useState<ContestFields>(() => ({
    shared: emptyShared(Date.now()),
    extras: EMPTY_EXTRAS,
  }))
  const [picksTyped, setPicksTyped] = useState(false)
  const { type, shared, extras } = fields
  const basis = type && BASES[type]
  const codeCheck = useCodeCheck(shared.competition_code)
  const codeAvailable = codeCheck.kind === 'idle' || codeCheck.kind === 'available'

  const leaguesRead = useLeagues()
  const leagues = (leaguesRead.data ?? []).filter(
    ({ sport }) => !basis?.sport || sport?.trim().toLowerCase() === basis.sport,
  )
  // A league chosen for another format may not be offered for this one.
  const league =
    leagues.find(({ league_id }) => String(league_id) === extras.league_id) ?? leagues[0]
  const leagueId = league && String(league.league_id)
  const day = useGameDay(basis?.playedOn === 'game' ? leagueId : undefined)

  const closes = competitionCloses(extras)
  const game = day.events.find(({ event_id }) => String(event_id) === extras.event_id)
  const squaresKickoff = game && Date.parse(game.scheduled_datetime ?? '')
  const squaresClose = squaresKickoff && squaresCloseOf(squaresKickoff, extras.squares_close_offset)

  // Entries close when the choices say so. While these say nothing, the last time stays.
  const lock = basis?.playedOn === 'game' ? squaresClose : closes.impliedClose
  const scheduled_datetime = lock && new Date(lock).toISOString()
  if (scheduled_datetime && scheduled_datetime !== shared.scheduled_datetime) {
    setFields({ ...fields, shared: { ...shared, scheduled_datetime } })
  }

  const issues = formIssues(fields, { codeAvailable, kickoff: squaresKickoff, now: earliestClose })
  const patchShared = (changes: Partial<CreateShared>) =>
    setFields(before => ({ ...before, shared: { ...before.shared, ...changes } }))
  const patchExtras = (changes: Partial<CreateExtras>) =>
    setFields(before => ({ ...before, extras: { ...before.extras, ...changes } }))

  return {
    fields,
    type,
    setType: (next: CreateType) => {
      setFields(before => ({ ...before, type: next }))
      const { leastCost } = BASES[next]
      if (leastCost && !(typedAmount(shared.entry_cost) > 0)) patchShared({ entry_cost: leastCost })
    },
    shared,
    patchShared,
    extras,
    patchExtras: (changes: Partial<CreateExtras>) => {
      const markets = pickCapacity(changes.contracts ?? [])
      const follows = markets > 0 && !picksTyped
      patchExtras(follows ? { ...changes, max_pick_count: String(markets) } : changes)
    },
    /** From then on the count no longer follows the selections. */
    setPickCount: (max_pick_count: string) => {
      setPicksTyped(true)
      patchExtras({ max_pick_count })
    },
    marketType: marketTypeOf(fields),
    codeCheck,
    ...closes,
    squaresKickoff,
    squaresClose,
    leagues,
    leagueId,
    leaguesRead,
    ...day,
    steps: stepsFor(type),
    issues,
    errorsForStep: (step: StepId) =>
      issues.filter(issue => issue.step === step).map(({ message }) => message),
    buildPayload: () => payloadOf(fields, Date.now()),
  }
}
