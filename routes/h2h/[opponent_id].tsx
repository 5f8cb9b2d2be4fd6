/*
 * Renders the versus screen in the page shell, and passes no opponent_id as a prop.
 */
import { VersusScreen } from '@quorvex/features/social/challenges/versus/VersusScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function VersusRoute() {
  return (
    <PageShell>
      <VersusScreen />
    </PageShell>
  )
}
