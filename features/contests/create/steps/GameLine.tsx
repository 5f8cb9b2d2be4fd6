import { localDate } from '@quorvex/frame/dates'
import { Card, Text } from '@quorvex/ui'
import type { ChosenGame } from '../form/fields'

/** The game of a squares board, whatever day is listed below. Choosing one moves nothing. */
export function GameLine({ game }: { game: ChosenGame | undefined }) {
  return (
    <Card tone="accent" padding="md" gap="none" testID="chosen-game">
      <Text variant="bodyMedium" numberOfLines={1}>
        {game?.title ?? 'No game chosen yet'}
      </Text>
      <Text variant="caption" color="textSecondary">
        {game ? localDate(game.kickoff, 'dateTime') : 'Choose one below.'}
      </Text>
    </Card>
  )
}
