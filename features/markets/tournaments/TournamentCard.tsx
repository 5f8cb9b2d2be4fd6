/*
 * Draws a tournament as a card that links to its contest page, with a badge for its kind and a
 * line about what is open in it. Both the badge and that line ask `isFutureTournament`, so they
 * agree on what a future is.
 */
import type { Tournament } from '@quorvex/api'
import { formatStartTime } from '@quorvex/frame/dates'
import { Badge, Card, formatDate, formatMoney, HStack, Text } from '@quorvex/ui'
import { isFutureTournament } from './tournaments'

/** A summary of a tournament, which links to its markets and matches. */
export function TournamentCard({ tournament }: { tournament: Tournament }) {
  const { contest_id, title, scheduled_datetime, liquidity = 0 } = tournament
  return (
    <Card
      gap="sm"
      href={{
        pathname: '/markets/[contest_id]',
        params: { contest_id, contest_type: 'tournament' },
      }}
    >
      <HStack justify="space-between">
        <KindBadge tournament={tournament} />
        <Text variant="caption" color="textSecondary">
          {formatDate(scheduled_datetime, 'date')}
        </Text>
      </HStack>
      <Text variant="bodyMedium" numberOfLines={2}>
        {title}
      </Text>
      <HStack justify="space-between">
        <Text variant="caption" color="textSecondary" numberOfLines={1} style={{ flexShrink: 1 }}>
          {describeTournament(tournament)}
        </Text>
        {liquidity >= 1 && (
          <Text variant="numSm" color="textSecondary">
            {formatMoney(liquidity, { compact: true, hideZeroCents: true })}
          </Text>
        )}
      </HStack>
    </Card>
  )
}

function KindBadge({ tournament }: { tournament: Tournament }) {
  // Accepts "inprogress" and "in_progress" in any letter case. This test comes first, so a future
  // that is under way shows "Live" and not "Futures".
  if (/^in_?progress$/i.test(tournament.status ?? '')) {
    return <Badge size="sm" tone="live" label="Live" />
  }
  return isFutureTournament(tournament) ? (
    <Badge size="sm" tone="info" label="Futures" />
  ) : (
    <Badge size="sm" label="Tournament" />
  )
}

/** Describes what can be traded, and when the next match starts. */
export function describeTournament(tournament: Tournament): string {
  const { futures_market_count = 0, match_count = 0, next_match_datetime } = tournament
  // False if there are no futures markets and the tournament isn't a future. The filter below then
  // drops it: no markets and 2 matches give just "2 matches".
  const futures =
    futures_market_count > 0
      ? `${futures_market_count} futures ${futures_market_count === 1 ? 'market' : 'markets'}`
      : isFutureTournament(tournament) && 'No markets yet'
  const matches = match_count > 0 && `${match_count} ${match_count === 1 ? 'match' : 'matches'}`
  const parts = [futures, matches].filter(Boolean)
  if (parts.length === 0) parts.push('Nothing open to trade yet')
  // Added after the fallback text, so a tournament with only a next match reads "Nothing open to
  // trade yet · next …".
  if (next_match_datetime) parts.push(`next ${formatStartTime(next_match_datetime)}`)
  return parts.join(' · ')
}
