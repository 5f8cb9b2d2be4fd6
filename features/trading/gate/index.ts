/** What stands between a player and a spend. A room of its own: only screens with a spend load it. */
export { MoneyGate } from './MoneyGate'
