export { PhoneScreen as default } from '@quorvex/features/signIn/screens/PhoneScreen'
