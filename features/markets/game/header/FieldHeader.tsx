/*
 * Draws the card at the top of a tournament's page from the contest alone. The date and the size
 * of the field are optional and share one caption, so each is left out when it is missing.
 */
import type { BoardContest } from '@quorvex/api'
import { Card, formatDate, HStack, IconTile, Text, useTheme, VStack } from '@quorvex/ui'

/**
 * Half of this is the tile's radius, which makes it a circle.
 */
const ICON_SIZE = 52

/** The header of a tournament: its title, date and number of participants. */
export function FieldHeader({ contest }: { contest: BoardContest }) {
  const { colors } = useTheme().theme
  const { title, scheduled_datetime, participants = [] } = contest
  // A missing part is falsy here and is filtered out before joining, so no stray separator
  // remains: 30 participants without a date give "30 in the field".
  const details = [
    scheduled_datetime && formatDate(scheduled_datetime, 'dayYear'),
    participants.length > 0 && `${participants.length} in the field`,
  ]
  return (
    <Card>
      <HStack>
        <IconTile
          name="trophy"
          size={ICON_SIZE}
          radius={ICON_SIZE / 2}
          background={colors.surfaceMuted}
          color="primary"
        />
        <VStack flex={1} gap="none">
          <Text variant="h2" role="heading" aria-level={1}>
            {title}
          </Text>
          <Text variant="caption" color="textSecondary">
            {details.filter(Boolean).join(' · ')}
          </Text>
        </VStack>
      </HStack>
    </Card>
  )
}
