import { useCodeCheck } from '@quorvex/exchange/engagements'
import { typedAmount } from '@quorvex/exchange/money'
import { useNow } from '@quorvex/frame/dates'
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
import { useGameDay } from './useGameDay'

export type CreateForm = ReturnType<typeof useCreateForm>

/** Everything that an organiser enters for a new contest, and what follows from it. */
export function useCreateForm() {
  const [typed, setTyped] = useState<ContestFields>(() => ({
    shared: emptyShared(Date.now()),
    extras: EMPTY_EXTRAS,
  }))
  const [picksTyped, setPicksTyped] = useState(false)
  const [isUploading, setIsUploading] = useState(false)
  const { type } = typed
  const basis = type && BASES[type]
  const codeCheck = useCodeCheck(typed.shared.competition_code)
  const codeAvailable = codeCheck.kind === 'idle' || codeCheck.kind === 'available'

  const leaguesRead = useLeagues()
  const leagues = (leaguesRead.data ?? []).filter(
    ({ sport }) => !basis?.sport || sport?.trim().toLowerCase() === basis.sport,
  )
  const offered = leagues.map(({ league_id }) => String(league_id))
  // A league chosen for another format may not be offered for this one.
  const league_id = offered.find(each => each === typed.extras.league_id)
  const extras = { ...typed.extras, league_id }
  const leagueId = league_id ?? offered[0]
  const day = useGameDay(basis?.playedOn === 'game' ? leagueId : undefined)

  const closes = competitionCloses(extras)
  const { game } = extras
  const squaresClose = game && squaresCloseOf(game.kickoff, extras.squares_close_offset)

  // Entries close when the choices of this format say so, whatever was chosen for another one.
  const lock = basis?.playedOn === 'game' ? squaresClose : closes.impliedClose
  const shared = lock
    ? { ...typed.shared, scheduled_datetime: new Date(lock).toISOString() }
    : typed.shared
  const fields = { type, shared, extras }

  const now = useNow(shared.scheduled_datetime)
  const issues = formIssues(fields, { codeAvailable, now })
  const patchShared = (changes: Partial<CreateShared>) =>
    setTyped(before => ({ ...before, shared: { ...before.shared, ...changes } }))
  const patchExtras = (changes: Partial<CreateExtras>) =>
    setTyped(before => ({ ...before, extras: { ...before.extras, ...changes } }))
  const choose = (changes: Partial<CreateExtras>) => {
    const markets = pickCapacity(changes.contracts ?? [])
    const follows = markets > 0 && !picksTyped
    patchExtras(follows ? { ...changes, max_pick_count: String(markets) } : changes)
  }

  return {
    fields,
    type,
    setType: (next: CreateType) => {
      setTyped(before => ({ ...before, type: next }))
      const { leastCost } = BASES[next]
      const isFree = !(typedAmount(shared.entry_cost) > 0)
      if (leastCost && isFree) patchShared({ entry_cost: leastCost })
    },
    shared,
    patchShared,
    extras,
    patchExtras: choose,
    /** From then on the count no longer follows the selections. */
    setPickCount: (max_pick_count: string) => {
      setPicksTyped(true)
      patchExtras({ max_pick_count })
    },
    /** The picture is on its way. */
    isUploading,
    setIsUploading,
    marketType: marketTypeOf(fields),
    codeCheck,
    ...closes,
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
