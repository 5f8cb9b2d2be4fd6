import type { GroupEngagementRow, Id } from '@quorvex/api'
import { typeLabel } from '@quorvex/exchange/engagements'
import { RetryRow } from '@quorvex/frame'
import { useRoom } from '@quorvex/frame/realtime'
import { Badge, type BadgeProps, Card, Divider, HStack, Icon, Skeleton, Text } from '@quorvex/ui'
import { Link } from 'expo-router'
import { Fragment } from 'react'
import { Pressable } from 'react-native'
import { parseEngagementKey } from '../../links/links'
import { useGroupEngagements } from '../queries'

/** What is run for the group. Contests are added from their own pages. */
export function ContestsCard({ groupId, canAdd }: { groupId: Id; canAdd: boolean }) {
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
        contests.data.map((contest, place) => (
          <Fragment key={contest.engagement_key}>
            {place > 0 && <Divider />}
            <ContestRow contest={contest} />
          </Fragment>
        ))
      )}
    </Card>
  )
}

/** The only way to a private contest for members whom nobody has given its code. */
function ContestRow({ contest }: { contest: GroupEngagementRow }) {
  const { engagement_key, title, settled } = contest
  useRoom('contest', settled ? undefined : engagement_key)
  return (
    <Link
      push
      asChild
      href={{ pathname: '/contests/[engagement_key]', params: { engagement_key } }}
    >
      <Pressable>
        <HStack paddingY="md">
          <Text variant="bodyMedium" numberOfLines={2} style={{ flex: 1, minWidth: 0 }}>
            {title || labelOf(contest)}
          </Text>
          <Badge {...standingOf(contest)} />
          <Icon name="chevron-right" size={16} color="textTertiary" />
        </HStack>
      </Pressable>
    </Link>
  )
}

function standingOf({ settled, status }: GroupEngagementRow): BadgeProps {
  if (status === 'cancelled') return { label: 'Cancelled' }
  return settled ? { label: 'Settled' } : { label: 'Running', tone: 'info' }
}

function labelOf({ engagement_key }: GroupEngagementRow): string {
  const key = parseEngagementKey(engagement_key)
  return key ? `${typeLabel(key.type)} #${key.id}` : engagement_key
}
