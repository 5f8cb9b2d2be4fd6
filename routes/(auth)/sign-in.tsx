export { SignInScreen as default } from '@quorvex/features/signIn/screens/SignInScreen'
