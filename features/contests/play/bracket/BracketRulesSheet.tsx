/*
 * Lays out the rules of a bracket contest as fixed texts on scoring and payout, with the contest's
 * title and fee filled in. The caller holds the open state and passes visible and onClose.
 */
import { Divider, Sheet, Text, VStack } from '@quorvex/ui'
import type { RulesSheetProps } from '../playProps'
import { PlatformFee, RulesFact, RulesSection } from '../RulesText'

/** How brackets are scored, and who is paid. What each round is worth stands above its games. */
export function BracketRulesSheet({
  detail: { engagement, detail },
  visible,
  onClose,
}: RulesSheetProps<'bracket'>) {
  // PlatformFee leaves itself out when there is no fee, so the payout section then ends with the
  // line about ties.
  return (
    <Sheet visible={visible} onClose={onClose} title={`${engagement.title} · rules`} size="compact">
      <VStack gap="lg">
        <RulesSection title="Scoring">
          <RulesFact
            label="Ranked on"
            value="Points"
            hint="Every winner you picked earns the points that stand above its round."
          />
        </RulesSection>
        <Divider />
        <RulesSection title="Payout">
          <Text>The best bracket takes the whole pot. A tie splits it.</Text>
          <PlatformFee preview={detail.fee_preview} marketType={engagement.market_type} />
        </RulesSection>
      </VStack>
    </Sheet>
  )
}
