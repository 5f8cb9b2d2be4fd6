/*
 * Shows nothing itself, but redirects to the wallet with view=deposit in the query.
 */
import { Redirect } from 'expo-router'

export default function QuickDepositRoute() {
  return <Redirect href="/wallet?view=deposit" />
}
