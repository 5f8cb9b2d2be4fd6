export { RecoverScreen as default } from '@quorvex/features/signIn/screens/RecoverScreen'
