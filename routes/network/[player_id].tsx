/*
 * Renders a player's network in the page shell; player_id is not passed as a prop.
 */
import { NetworkScreen } from '@quorvex/features/social/people/NetworkScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function NetworkRoute() {
  return (
    <PageShell>
      <NetworkScreen />
    </PageShell>
  )
}
