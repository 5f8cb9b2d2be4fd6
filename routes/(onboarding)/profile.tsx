import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ProfileRoute() {
  return <ComesLater title="Your profile" />
}
