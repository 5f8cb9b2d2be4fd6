import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ChallengesRoute() {
  return <ComesLater title="Challenges" />
}
