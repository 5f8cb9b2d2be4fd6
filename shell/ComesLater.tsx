import { EmptyState } from '@quorvex/ui'
import { router } from 'expo-router'
import { useIsAboveTabs } from './useIsAboveTabs'

/** Stands for a screen that isn't built yet, and says so. */
export function ComesLater({ title }: { title: string }) {
  const isAboveTabs = useIsAboveTabs()
  return (
    <EmptyState
      title={title}
      description="This part of Quorvex comes with a later version."
      actionLabel="Go to markets"
      onAction={() => (isAboveTabs ? router.dismissTo('/markets') : router.navigate('/markets'))}
      style={{ flex: 1, justifyContent: 'center' }}
    />
  )
}
