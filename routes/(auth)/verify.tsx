export { VerifyScreen as default } from '@quorvex/features/signIn/screens/VerifyScreen'
