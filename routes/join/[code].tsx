export { JoinGroupScreen as default } from '@quorvex/features/social/groups/joining/JoinGroupScreen'
