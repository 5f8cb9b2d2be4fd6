export { getAddressesAt as addressesAt } from '@quorvex/api'
