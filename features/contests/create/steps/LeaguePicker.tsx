/*
 * Lets the organiser choose a league, and clears the chosen game in the same patch, so that no
 * game picked under the old league stays behind.
 */
import { SegmentedControl, Text, VStack } from '@quorvex/ui'
import type { CreateForm } from '../form/useCreateForm'

/**
 * Leagues after the eighth are cut off, in the order that the form lists them.
 */
const MAX_LEAGUES = 8

export function LeaguePicker({ form }: { form: CreateForm }) {
  const { leagues, leagueId, patchExtras } = form
  if (leagueId === undefined) return null
  return (
    <VStack gap="xs">
      <Text variant="label" color="textSecondary">
        League
      </Text>
      <SegmentedControl
        options={leagues.slice(0, MAX_LEAGUES).map(({ league_id, league_name = '' }) => ({
          value: String(league_id),
          label: league_name,
        }))}
        value={leagueId}
        onChange={league_id => patchExtras({ league_id, game: undefined })}
      />
    </VStack>
  )
}
