/*
 * Draws a card with the contests of a group, taken from one query for the given group id. The
 * query's state picks the body: a retry row, a skeleton, a hint, or rows with dividers between
 * them. Nothing here changes data, and canAdd only picks the wording of the hint.
 */
import type { GroupEngagementRow, Id } from '@quorvex/api'
import { typeLabel } from '@quorvex/exchange/engagements'
import { RetryRow } from '@quorvex/frame'
import { Badge, Card, Divider, HStack, Skeleton, Text } from '@quorvex/ui'
import { Fragment } from 'react'
import { parseEngagementKey } from '../../links/links'
import { useGroupEngagements } from '../queries'

/** The group's contests. A contest is added to a group from its own page. */
export function ContestsCard({ groupId, canAdd }: { groupId: Id; canAdd: boolean }) {
  // The data is read only after the error and pending cases are ruled out, so it is defined by
  // then. isLoadingError covers only a failed first load, so a failed refetch keeps the rows on
  // screen.
  const contests = useGroupEngagements(groupId)
  return (
    <Card title="Contests">
      {contests.isLoadingError ? (
        <RetryRow message="Couldn't load the contests." onRetry={contests.refetch} />
      ) : contests.isPending ? (
        <Skeleton.Box height={40} />
      ) : contests.data.length === 0 ? (
        <Text variant="caption" color="textSecondary">
          {canAdd
            ? 'Nothing yet. Open a squares board, pick’em or bracket and add it to this group.'
            : 'Nothing yet. An admin can add one.'}
        </Text>
      ) : (
        contests.data.map((contest, index) => (
          <Fragment key={contest.engagement_key}>
            {index > 0 && <Divider />}
            <ContestRow contest={contest} />
          </Fragment>
        ))
      )}
    </Card>
  )
}

/**
 * An empty title counts as missing, because || falls through on it as well as on null.
 */
function ContestRow({ contest }: { contest: GroupEngagementRow }) {
  return (
    <HStack paddingY="md">
      <Text variant="bodyMedium" numberOfLines={2} style={{ flex: 1, minWidth: 0 }}>
        {contest.title || labelOf(contest)}
      </Text>
      {contest.settled ? <Badge label="Settled" /> : <Badge label="Running" tone="info" />}
    </HStack>
  )
}

function labelOf({ engagement_key }: GroupEngagementRow): string {
  // A key that can't be parsed is shown raw, so an untitled contest still has a label.
  const key = parseEngagementKey(engagement_key)
  return key ? `${typeLabel(key.type)} #${key.id}` : engagement_key
}
