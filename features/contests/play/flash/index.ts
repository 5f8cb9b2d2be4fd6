/** Flash markets. */

export { FlashPlay } from './FlashPlay'
