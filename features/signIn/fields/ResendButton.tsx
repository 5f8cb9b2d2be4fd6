import { Button, UncoveredView } from '@quorvex/ui'
import type { useResendCooldown } from './useResendCooldown'

type ResendButtonProps = {
  title: string
  /** Shown in place of the title during the cooldown, followed by the seconds left: "Resend in 12s". */
  waitingTitle: string
  cooldown: ReturnType<typeof useResendCooldown>
  isSending: boolean
  disabled?: boolean
  onPress: () => void
}

export function ResendButton({
  title,
  waitingTitle,
  cooldown,
  isSending,
  disabled = false,
  onPress,
}: ResendButtonProps) {
  const { canResend, remaining } = cooldown
  const idleTitle = canResend ? title : `${waitingTitle} ${remaining}s`
  return (
    <UncoveredView>
      <Button
        variant="link"
        title={isSending ? 'Sending…' : idleTitle}
        disabled={disabled || isSending || !canResend}
        onPress={onPress}
      />
    </UncoveredView>
  )
}
