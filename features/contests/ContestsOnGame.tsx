/*
 * Shows the social contests on a game as cards that link to the contest's page. Loading shows
 * placeholders, and a game without contests gets no section at all, not even a title. Each card
 * sums up its contest with a few legs, the number of participants, and either the pot or the cost
 * to enter.
 */
import type { ContestEngagement, ContestType } from '@quorvex/api'
import { money, useEngagementsOnGame } from '@quorvex/exchange/engagements'
import { currencyOf } from '@quorvex/exchange/money'
import {
  Badge,
  Card,
  Divider,
  HStack,
  Icon,
  MoneyText,
  SectionHeader,
  Skeleton,
  Text,
  VStack,
} from '@quorvex/ui'

/**
 * Limits how many legs a card lists. The rest are only counted.
 */
const MAX_SHOWN_LEGS = 2

/** Lists the social contests that are played on a game. */
export function ContestsOnGame({ gameType, gameId }: { gameType: ContestType; gameId: string }) {
  // The empty default also applies when loading ends without data, in which case nothing is
  // rendered.
  const { data: contests = [], isPending } = useEngagementsOnGame(gameType, gameId)
  if (!isPending && contests.length === 0) return null
  return (
    <VStack gap="md">
      {isPending ? (
        <>
          <Skeleton.Text width="40%" />
          <Skeleton.List count={2} height={120} />
        </>
      ) : (
        <>
          <SectionHeader title="Also on this game" />
          {contests.map(contest => (
            <ContestCard key={contest.engagement.engagement_key} contest={contest} />
          ))}
        </>
      )}
    </VStack>
  )
}

/**
 * Missing legs are treated like an empty list, and a contest without legs is described as a
 * squares board. The 'open' status gets a toned badge, while any other status is shown as it
 * comes.
 */
function ContestCard({ contest: { engagement, legs = [] } }: { contest: ContestEngagement }) {
  const { engagement_key, title, status, participant_count = 0 } = engagement
  // With five legs, two are listed and this is 3, shown as "+3 more from this game". With two legs
  // it is 0 and with none it is -2, so the line appears only for positive numbers.
  const more = legs.length - MAX_SHOWN_LEGS
  return (
    <Card
      gap="sm"
      href={{ pathname: '/contests/[engagement_key]', params: { engagement_key } }}
      testID={`game-contest-${engagement_key}`}
    >
      <HStack gap="sm" align="flex-start">
        <Text variant="bodyMedium" numberOfLines={2} style={{ flex: 1 }}>
          {title}
        </Text>
        {status === 'open' ? <Badge label="Open" tone="info" /> : <Badge label={status} />}
      </HStack>
      {legs.slice(0, MAX_SHOWN_LEGS).map((leg, index) => (
        <Text key={index} variant="caption" color="textSecondary">
          {`· ${leg.title}`}
        </Text>
      ))}
      {more > 0 && (
        <Text variant="caption" color="textSecondary">{`+${more} more from this game`}</Text>
      )}
      {legs.length === 0 && (
        <Text variant="caption" color="textSecondary">
          A squares board on this game
        </Text>
      )}
      <Divider />
      <HStack gap="sm">
        <Icon name="users" size={14} color="textTertiary" />
        <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
          {`${participant_count} in`}
        </Text>
        <Price engagement={engagement} />
      </HStack>
    </Card>
  )
}

/**
 * Prefers the pot: a contest with a prize pool of 50 and an entry cost of 5 shows just the pot.
 * With no pool it shows the entry cost, or "Free to enter" if that is 0 or missing.
 */
function Price({ engagement }: Pick<ContestEngagement, 'engagement'>) {
  // A missing amount counts as 0, so that the comparisons below treat it as no pot or no cost.
  const prizePool = engagement.prize_pool ?? 0
  const entryCost = engagement.entry_cost ?? 0
  if (prizePool <= 0) {
    return (
      <Text variant="caption" color="textSecondary">
        {entryCost > 0 ? `${money(entryCost, engagement.market_type)} to enter` : 'Free to enter'}
      </Text>
    )
  }
  // The currency follows from the contest's market type, as it does for the entry cost above.
  return (
    <HStack gap="xs">
      <Text variant="caption" color="textSecondary">
        Pot
      </Text>
      <MoneyText amount={prizePool} currency={currencyOf(engagement.market_type)} size="numSm" />
    </HStack>
  )
}
