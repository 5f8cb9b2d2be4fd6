/*
 * Answers /h2h without an opponent, with the challenges screen in the page shell.
 */
import { ChallengesScreen } from '@quorvex/features/social/challenges/ChallengesScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function ChallengesRoute() {
  return (
    <PageShell>
      <ChallengesScreen />
    </PageShell>
  )
}
