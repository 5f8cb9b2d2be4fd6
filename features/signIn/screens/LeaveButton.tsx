/*
 * Draws the icon button that leaves a form, taking its icon and label from a table keyed by
 * `kind`, while the caller's `onPress` decides where it leads.
 */
import { Icon, UncoveredView } from '@quorvex/ui'

type LeaveButtonProps = {
  /** "close" leaves the whole form, "back" goes back one step. */
  kind: 'close' | 'back'
  onPress: () => void
}

const BUTTONS = {
  close: { icon: 'x', label: 'Close' },
  back: { icon: 'chevron-left', label: 'Back' },
} as const

export function LeaveButton({ kind, onPress }: LeaveButtonProps) {
  return (
    <UncoveredView>
      <Icon.Button
        {...BUTTONS[kind]}
        size={26}
        color="textSecondary"
        reach={12}
        onPress={onPress}
      />
    </UncoveredView>
  )
}
