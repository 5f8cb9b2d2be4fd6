export { EngagementDetailScreen as default } from '@quorvex/features/contests/detail/EngagementDetailScreen'
