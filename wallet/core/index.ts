/** The wallet's records, its shared state, and the player's payment methods. */

export {
  getEmptyACHAccount,
  getEmptyACHDetail,
  getEmptyAddress,
  getEmptyCardAccount,
  getEmptyCardDetail,
  getEmptyCryptoAccount,
  getEmptyCryptoDetail,
} from './records'
