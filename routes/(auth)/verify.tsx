export { VerifyScreen as default } from '@quorvex/frame/signIn/VerifyScreen'
