/*
 * Renders one guide topic in the page shell, without passing the URL's topic as a prop.
 */
import { GuideTopic } from '@quorvex/features/guidance/guide/GuideTopic'
import { PageShell } from '@quorvex/shell/PageShell'

export default function GuideTopicRoute() {
  return (
    <PageShell>
      <GuideTopic />
    </PageShell>
  )
}
