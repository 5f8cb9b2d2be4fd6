import { ComesLater } from '@quorvex/shell/ComesLater'

export default function PrivacyRoute() {
  return <ComesLater title="Privacy" />
}
