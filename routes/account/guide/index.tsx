/*
 * Answers /account/guide itself, with the guide's index in the page shell.
 */
import { GuideIndex } from '@quorvex/features/guidance/guide/GuideIndex'
import { PageShell } from '@quorvex/shell/PageShell'

export default function GuideRoute() {
  return (
    <PageShell>
      <GuideIndex />
    </PageShell>
  )
}
