import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function PrivacyRoute() {
  return <ComesLater title="Privacy" />
}
