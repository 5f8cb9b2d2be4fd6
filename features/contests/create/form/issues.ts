/*
 * Collects everything that keeps a contest from opening, each problem tied to the step where it
 * can be fixed. The shared fields are checked first, then a table picks the checks of the chosen
 * type, and the results are joined into one list. An empty list means that the form has no
 * objection. The functions are pure: the current time and the state of the invite code come in
 * from outside.
 */
import { formatCount } from '@quorvex/exchange/engagements'
import { parseAmount } from '@quorvex/exchange/money'
import { formatLocalDate } from '@quorvex/frame/dates'
import { ordinal } from '../../ordinal'
import { closingMarketNumber, latestEntryClose, pickCapacity } from '../selections/selections'
import { type ContestFields, type CreateType, isPickem, parseCount } from './fields'
import type { StepId } from './steps'

/** A problem that prevents the contest from opening, and the step on which the organiser can fix it. */
type FormIssue = { step: StepId; message: string }

type IssueContext = {
  /** Whether the contest may use the typed invite code. */
  codeAvailable: boolean
  now: number
}

/**
 * The longest time between kickoff and the end of the auction. Later buyers
 * would already know part of the score.
 */
const MAX_FROM_KICKOFF_MS = 10 * 60_000

/**
 * Keyed by `CreateType`, so adding a type without its checks is a compile error.
 */
const ISSUES: Record<CreateType, (fields: ContestFields, now: number) => FormIssue[]> = {
  competition: competitionIssues,
  squares: squaresIssues,
}

export function formIssues(fields: ContestFields, context: IssueContext): FormIssue[] {
  const { type } = fields
  // Without a type there are no checks to look up, so this is the single issue, however empty the
  // other fields are.
  if (!type) return [{ step: 'format', message: 'Pick a contest type' }]
  return [...sharedIssues(fields, context), ...ISSUES[type](fields, context.now)]
}

function sharedIssues({ shared }: ContestFields, { codeAvailable, now }: IssueContext) {
  const { title, description, capacity, entry_cost, competition_code } = shared
  // The number and date checks are negated on purpose. Text that can't be parsed gives NaN, and
  // comparisons with NaN are false, so "ten" fails `!(x >= 1)` but would slip past `x < 1`.
  return issuesOn('rules', [
    [title.trim() === '', 'A name is required'],
    [description.trim() === '', 'A description is required (activation requires one)'],
    [!(parseCount(capacity) >= 1), 'Capacity must be at least 1'],
    [!(parseAmount(entry_cost) >= 0), 'Entry cost cannot be negative'],
    [!(Date.parse(shared.scheduled_datetime) > now), 'The lock time must be in the future'],
    [competition_code.trim() !== '' && !codeAvailable, 'Pick an invite code that is available'],
  ])
}

function competitionIssues(fields: ContestFields, now: number): FormIssue[] {
  const { shared, extras } = fields
  const { selections, max_pick_count } = extras
  const selectionIssues = issuesOn('contests', [
    [selections.length === 0, 'Add at least one selection'],
  ])
  // The checks below concern the number of picks, which a wager contest doesn't have.
  if (!isPickem(fields)) return selectionIssues

  const picks = parseCount(max_pick_count)
  const markets = pickCapacity(selections)
  const latest = latestEntryClose(selections, picks, now)
  // `latest` is undefined when, for example, there are fewer markets than picks, and lateness
  // isn't reported then. With starts in 1, 2 and 3 hours and two picks, the latest time is the
  // second start, so closing at 3 hours is too late.
  const closesTooLate = latest !== undefined && Date.parse(shared.scheduled_datetime) > latest
  const market = closingMarketNumber(markets, picks)
  return [
    ...selectionIssues,
    ...issuesOn('contests', [
      [!(picks >= 1), "A pick'em needs at least one pick per player"],
      [markets > 0 && picks > markets, tooManyPicks(picks, markets)],
    ]),
    ...issuesOn('rules', [
      [
        closesTooLate,
        `Entries close after the ${market === 1 ? 'first' : ordinal(market)} market starts, so nobody could complete ${formatCount(picks, 'pick')}. Close them by ${formatLocalDate(latest, 'weekdayTime')}.`,
      ],
    ]),
  ]
}

/**
 * The caller rules out zero markets, so an empty selection gets its own message and not one about
 * picks.
 */
function tooManyPicks(picks: number, markets: number): string {
  return markets === 1
    ? `You're asking for ${picks} picks, but these selections only make one market — an entry can pick one side of a market, so only 1 pick is possible. Add more markets, or lower the count.`
    : `You're asking for ${picks} picks from ${markets} markets. An entry gets one side of each market, so ${markets} is the most possible. Add more markets, or lower the count.`
}

function squaresIssues({ shared, extras }: ContestFields): FormIssue[] {
  // An unreadable date gives NaN, which makes the distance check below false. The shared check of
  // the lock time reports it instead.
  const lock = Date.parse(shared.scheduled_datetime)
  return [
    ...issuesOn('contests', [
      [extras.game === undefined, 'Choose the game this board scores against'],
    ]),
    ...issuesOn('rules', [
      [
        !(parseAmount(shared.entry_cost) > 0),
        'A square needs a minimum bid above zero — a board given away has no pot to pay its periods from.',
      ],
      [
        extras.game !== undefined && Math.abs(lock - extras.game.kickoff) > MAX_FROM_KICKOFF_MS,
        'The auction has to close within ten minutes of kickoff — squares sold once the game is under way are being bought against a score that already exists.',
      ],
    ]),
  ]
}

/**
 * Keeps the failed checks in the order given. The messages arrive as finished strings, so callers
 * build them for passing checks too, and their formatting has to cope with values such as an
 * undefined time.
 */
function issuesOn(step: StepId, checks: [fails: boolean, message: string][]): FormIssue[] {
  return checks.flatMap(([fails, message]) => (fails ? [{ step, message }] : []))
}
