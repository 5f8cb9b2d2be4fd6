/*
 * Builds the route to a contest's page from its key alone, and pushes that route onto the
 * navigation stack.
 */
import type { EngagementRecord } from '@quorvex/api'
import { router } from 'expo-router'

type HasEngagementKey = Pick<EngagementRecord, 'engagement_key'>

export const contestPage = ({ engagement_key }: HasEngagementKey) =>
  ({ pathname: '/contests/[engagement_key]', params: { engagement_key } }) as const

export function goToContest(contest: HasEngagementKey) {
  router.push(contestPage(contest))
}
