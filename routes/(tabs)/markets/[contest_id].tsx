import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function GameRoute() {
  return <ComesLater title="The game page" />
}
