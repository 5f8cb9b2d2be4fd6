import { ComesLater } from '@quorvex/shell/ComesLater'

export default function PlayerRoute() {
  return <ComesLater title="The player page" />
}
