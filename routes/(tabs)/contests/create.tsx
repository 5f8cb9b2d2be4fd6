import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function CreateContestRoute() {
  return <ComesLater title="Creating contests" />
}
