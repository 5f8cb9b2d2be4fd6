export { SignInScreen as default } from '@quorvex/frame/signIn/SignInScreen'
