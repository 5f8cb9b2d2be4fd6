export { CreateEngagementScreen as default } from '@quorvex/features/contests/create/CreateEngagementScreen'
