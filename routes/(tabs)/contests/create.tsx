import { ComesLater } from '@quorvex/shell/ComesLater'

export default function CreateContestRoute() {
  return <ComesLater title="Creating contests" />
}
