import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function PlayerRoute() {
  return <ComesLater title="The player page" />
}
