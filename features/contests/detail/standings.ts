/*
 * Turns raw standings into display text for the leaderboard, and a leaderboard entry into the
 * header of an entrant's sheet. The score label steers the result: 'Wins' and 'Net' select their
 * own figures and pending text, and other labels show plain winnings. Projected winnings override
 * the label in the second column.
 */
import type { MarketType, StandingsPage, StandingsRow } from '@quorvex/api'
import { formatCount, money } from '@quorvex/exchange/engagements'
import type { LeaderboardEntry } from '@quorvex/ui'
import type { EntryHeader } from '../play/playProps'

type Identity = { name: string; avatarUrl?: string }

export type Standings = {
  rows: LeaderboardEntry[]
  myRow?: LeaderboardEntry
  scoreLabel: string
  secondaryLabel: string
}

/** Formats the standings for the leaderboard component. */
export function formatStandings(
  page: StandingsPage,
  marketType: MarketType | undefined,
  identity: (playerId: StandingsRow['player_id']) => Identity,
): Standings {
  const { rows = [], my_row: own, score_label: scoreLabel = 'Score' } = page
  const toEntry = (row: StandingsRow): LeaderboardEntry => {
    // IDs are compared as strings, so 7 and '7' are the same player. Without an own row, no row is
    // marked.
    const isMe = own != null && String(row.player_id) === String(own.player_id)
    // An anonymous row never reaches `identity`, so neither name nor avatar leaks; the player
    // still sees their own.
    const { name, avatarUrl } =
      row.anonymous && !isMe
        ? { name: row.display_name || 'Anonymous', avatarUrl: undefined }
        : identity(row.player_id)
    return {
      id: String(row.entry_id),
      place: row.place,
      name,
      avatarUrl,
      score: String(row.score ?? 0),
      ...secondaryFigure(row, scoreLabel, marketType),
      meta: describePending(row, scoreLabel, marketType),
      isMe,
    }
  }
  return {
    rows: rows.map(toEntry),
    myRow: own ? toEntry(own) : undefined,
    scoreLabel,
    secondaryLabel: secondaryLabel(rows, scoreLabel),
  }
}

function secondaryLabel(rows: StandingsRow[], scoreLabel: string): string {
  // A single row with a projection, even of 0, changes the heading for the whole column.
  const isProjected = rows.some(row => row.entry_detail?.projected_winnings !== undefined)
  if (isProjected) return 'Winning'
  return scoreLabel === 'Wins' ? 'W-L-D' : 'Won'
}

function secondaryFigure(
  { entry_detail = {}, winnings = 0 }: StandingsRow,
  scoreLabel: string,
  marketType: MarketType | undefined,
): Pick<LeaderboardEntry, 'secondary' | 'secondaryTone'> {
  // Without `settled_winnings`, the row's `winnings` are used. With winnings of 20 and settled
  // winnings of 370, 'Net' shows 370 and 'Points' shows 20; the tone follows the settled amount in
  // both.
  const { projected_winnings: projected, settled_winnings: settled = winnings } = entry_detail
  if (projected !== undefined) {
    return projected > 0
      ? { secondary: money(projected, marketType), secondaryTone: 'warning' }
      : { secondary: '—', secondaryTone: 'textSecondary' }
  }
  if (scoreLabel === 'Wins') {
    const { wins = 0, losses = 0, draws = 0 } = entry_detail
    return { secondary: `${wins}-${losses}-${draws}`, secondaryTone: 'textSecondary' }
  }
  return {
    secondary: money(scoreLabel === 'Net' ? settled : winnings, marketType),
    secondaryTone: settled > 0 ? 'positive' : undefined,
  }
}

/** Describes what is still pending in an entry: picks to make, picks to settle or open stakes. */
function describePending(
  { entry_detail = {} }: StandingsRow,
  scoreLabel: string,
  marketType: MarketType | undefined,
): string | undefined {
  const { picks_remaining = 0, pending = 0, open_stake = 0, open_potential = 0 } = entry_detail
  // Picks still to make come before picks to settle: with 1 remaining and 3 pending, the text is
  // '1 pick left'.
  if (scoreLabel === 'Wins') {
    if (picks_remaining > 0) return `${formatCount(picks_remaining, 'pick')} left`
    return pending > 0 ? `${pending} still to settle` : undefined
  }
  if (scoreLabel !== 'Net' || open_stake <= 0) return undefined
  return `${money(open_stake, marketType)} at stake · ${money(open_potential, marketType)} to win`
}

/**
 * The header knows only two tones, so 'warning' and 'textSecondary' both become 'neutral'. A null
 * place becomes undefined.
 */
export function toEntryHeader(entry: LeaderboardEntry, standings: Standings): EntryHeader {
  return {
    name: entry.name,
    place: entry.place ?? undefined,
    scoreLabel: standings.scoreLabel,
    score: String(entry.score),
    secondaryLabel: standings.secondaryLabel,
    secondary: entry.secondary === undefined ? undefined : String(entry.secondary),
    secondaryTone: entry.secondaryTone === 'positive' ? 'positive' : 'neutral',
    meta: entry.meta,
  }
}
