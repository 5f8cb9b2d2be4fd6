import { FINISH_PROFILE } from '@quorvex/frame/profileRules'
import { EmptyState } from '@quorvex/ui'
import { router } from 'expo-router'

/** Whoever's name and age nobody knows would be checked in vain. */
export function UnfinishedProfile() {
  const { title, detail, actionLabel, route } = FINISH_PROFILE
  return (
    <EmptyState
      tone="locked"
      title={title}
      description={detail}
      actionLabel={actionLabel}
      onAction={() => router.push(route)}
    />
  )
}
