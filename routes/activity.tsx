export { ActivityScreen as default } from '@quorvex/features/social/feed/ActivityScreen'
