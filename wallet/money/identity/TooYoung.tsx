import { MIN_AGE } from '@quorvex/frame/profileRules'
import { EmptyState } from '@quorvex/ui'

type TooYoungProps = { onBack: () => void }

export function TooYoung({ onBack }: TooYoungProps) {
  return (
    <EmptyState
      tone="locked"
      title={`You need to be ${MIN_AGE} to verify`}
      description="Your account still works — you just can't deposit, withdraw or trade until then."
      actionLabel="Back to account"
      onAction={onBack}
    />
  )
}
