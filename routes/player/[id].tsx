/*
 * Renders a player's profile in the page shell; the id is left in the route's parameters.
 */
import { PlayerProfileScreen } from '@quorvex/features/social/people/PlayerProfileScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function PlayerRoute() {
  return (
    <PageShell>
      <PlayerProfileScreen />
    </PageShell>
  )
}
