import type { EngagementRecord } from '@quorvex/api'
import { router } from 'expo-router'

export function openContest({ engagement_key }: Pick<EngagementRecord, 'engagement_key'>) {
  router.push({ pathname: '/contests/[engagement_key]', params: { engagement_key } })
}
