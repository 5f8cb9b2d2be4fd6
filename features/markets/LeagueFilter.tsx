/*
 * Draws a scrolling row of chips with which the player narrows a list to one league or to a wider
 * scope. The choice is kept by the caller: pressing a chip passes its value to onChange, and the
 * chip that equals the value passed back in is drawn as selected. The leagues come from a query,
 * so until it has data only the fixed chips are there.
 */
import type { League } from '@quorvex/api'
import { useItemLayouts } from '@quorvex/frame'
import { useLeagues } from '@quorvex/frame/player'
import { Chip, HScroller, Picture, palette, Text } from '@quorvex/ui'
import { View } from 'react-native'

/** Used instead of a league's id: the most traded contests of all leagues. */
export const POPULAR_SCOPE = 'popular'

type LeagueFilterProps = {
  /** A league's id or `POPULAR_SCOPE`. Undefined stands for all leagues. */
  value: string | undefined
  onChange: (value: string | undefined) => void
  includeAll?: boolean
  includePopular?: boolean
}

export function LeagueFilter({
  value,
  onChange,
  includeAll = true,
  includePopular = false,
}: LeagueFilterProps) {
  const { data: leagues = [] } = useLeagues()
  // The popular and league chips report their layout under the same strings that value can take,
  // so the selected one can be matched and scrolled to. "All" reports none, as its value is
  // undefined.
  const { revealAt, onItemLayout } = useItemLayouts(value)
  return (
    <HScroller page={260} testID="league-filter" revealAt={revealAt}>
      {includePopular && (
        <View onLayout={event => onItemLayout(POPULAR_SCOPE, event)}>
          <Chip
            label="Popular"
            leftIcon="trending-up"
            selected={value === POPULAR_SCOPE}
            onPress={() => onChange(POPULAR_SCOPE)}
          />
        </View>
      )}
      {includeAll && (
        <Chip label="All" selected={value === undefined} onPress={() => onChange(undefined)} />
      )}
      {leagues.map(league => {
        // Ids are compared as text, because value is a string and a numeric id would never be
        // strictly equal to it.
        const id = String(league.league_id)
        return (
          <View key={id} onLayout={event => onItemLayout(id, event)}>
            <Chip
              label={league.league_name ?? ''}
              leading={<LeagueLogo league={league} />}
              selected={value === id}
              onPress={() => onChange(id)}
            />
          </View>
        )
      })}
    </HScroller>
  )
}

const LOGO_SIZE = 22

/** White in both themes, because the leagues' logos are made for a white background. */
function LeagueLogo({ league: { league_image, league_name = '' } }: { league: League }) {
  // Stands in both for a league without an image and for an image that Picture can't show. The
  // colour is fixed rather than themed, since the circle behind it stays white in a dark theme
  // too.
  const initials = (
    <Text variant="label" style={{ fontSize: 10, letterSpacing: 0, color: palette.gray900 }}>
      {league_name.slice(0, 2)}
    </Text>
  )
  return (
    <View
      aria-hidden
      style={{
        width: LOGO_SIZE,
        height: LOGO_SIZE,
        borderRadius: LOGO_SIZE / 2,
        alignItems: 'center',
        justifyContent: 'center',
        overflow: 'hidden',
        backgroundColor: palette.white,
      }}
    >
      {league_image ? (
        <Picture
          source={league_image}
          fallback={initials}
          contentFit="contain"
          style={{ width: 16, height: 16 }}
        />
      ) : (
        initials
      )}
    </View>
  )
}
