export { ContestsScreen as default } from '@quorvex/features/contests/tab/ContestsScreen'
