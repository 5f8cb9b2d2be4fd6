export { SharedOrderScreen as default } from '@quorvex/features/social/sharing/SharedOrderScreen'
