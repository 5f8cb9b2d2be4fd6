import { ComesLater } from '@quorvex/shell/ComesLater'

export default function ChallengesRoute() {
  return <ComesLater title="Challenges" />
}
