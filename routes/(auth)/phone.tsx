export { PhoneScreen as default } from '@quorvex/frame/signIn/PhoneScreen'
