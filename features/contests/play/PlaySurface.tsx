/*
 * Finds the contest's kind by its engagement type and hands all props on to that kind's Play, with
 * skeletons while it suspends and an empty state for an unknown type.
 */
import { EmptyState, Skeleton } from '@quorvex/ui'
import { Suspense } from 'react'
import { contestKindOf } from './kinds'
import type { PlayProps } from './playProps'

/** Renders the game that belongs to the contest's type. */
export function PlaySurface(props: PlayProps) {
  const kind = contestKindOf(props.detail.engagement.engagement_type)
  if (!kind) return <EmptyState icon="search" title="Unsupported contest type" />
  return (
    <Suspense fallback={<Skeleton.List count={3} height={120} />}>
      <kind.Play {...props} />
    </Suspense>
  )
}
