/*
 * Shows a fixed explanation of how an auction pays out, in a compact sheet. Only the title draws
 * on the contest; whether the sheet is open is left to the caller, through `visible` and
 * `onClose`.
 */
import { Sheet, Text } from '@quorvex/ui'
import type { RulesSheetProps } from '../playProps'
import { RulesNote, RulesSection } from '../RulesText'

/** How the pot is divided among the owners. */
export function CalcuttaRulesSheet({
  detail: { engagement },
  visible,
  onClose,
}: RulesSheetProps<'calcutta'>) {
  return (
    <Sheet visible={visible} onClose={onClose} title={`${engagement.title} · rules`} size="compact">
      <RulesSection title="Payout">
        <Text>
          Each win earns the team’s owner a part of the pot. The later the round, the more it pays.
        </Text>
        <RulesNote text="What teams earn that nobody bought goes to the other owners, in proportion to what theirs have earned." />
      </RulesSection>
    </Sheet>
  )
}
