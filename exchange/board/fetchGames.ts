import {
  type ContestType,
  getBulkEvents,
  getBulkMatches,
  getBulkTournaments,
  type Id,
  type SportsEvent,
} from '@quorvex/api'

/**
 * Fetches games, matches or tournaments with their current status. Matches and tournaments come from
 * endpoints of their own and are converted to the shape of a game. They have no score.
 */
export async function fetchGames(type: ContestType, ids: Id[]): Promise<SportsEvent[]> {
  return FETCHERS[type](ids)
}

const FETCHERS: Record<ContestType, (values: Id[]) => Promise<SportsEvent[]>> = {
  team: async values => {
    const { events = [] } = await getBulkEvents({ attribute: 'event_id', values })
    return events
  },
  match: async values => {
    const { matches = [] } = await getBulkMatches({ attribute: 'match_id', values })
    return matches.map(({ match_id, match_title, scheduled_datetime, status }) => ({
      event_id: match_id,
      title: match_title,
      scheduled_datetime,
      status,
    }))
  },
  tournament: async values => {
    const { tournaments = [] } = await getBulkTournaments({ attribute: 'tournament_id', values })
    return tournaments.map(({ tournament_id, tournament_name, scheduled_datetime, status }) => ({
      event_id: tournament_id,
      title: tournament_name,
      scheduled_datetime,
      status,
    }))
  },
}
