/** Calcutta auctions: players bid to own the sides of a tournament. */
export { CalcuttaAuction } from './CalcuttaAuction'
