export { RecoverScreen as default } from '@quorvex/frame/signIn/RecoverScreen'
