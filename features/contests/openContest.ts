/*
 * Builds the typed route of a contest from its key alone and pushes it onto the router's history.
 */
import type { EngagementRecord } from '@quorvex/api'
import { router } from 'expo-router'

type Named = Pick<EngagementRecord, 'engagement_key'>

export const contestPage = ({ engagement_key }: Named) =>
  ({ pathname: '/contests/[engagement_key]', params: { engagement_key } }) as const

export function openContest(contest: Named) {
  router.push(contestPage(contest))
}
