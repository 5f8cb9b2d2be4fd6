import { EmptyState } from '@quorvex/ui'
import { router } from 'expo-router'

/** Stands for a screen that isn't built yet, and says so. */
export function ComesLater({ title }: { title: string }) {
  return (
    <EmptyState
      title={`${title} isn’t here yet`}
      description="This part of Quorvex comes with a later version."
      actionLabel="Go to markets"
      onAction={() => router.replace('/markets')}
    />
  )
}
