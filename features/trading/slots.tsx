import type { ChallengeTarget } from '@quorvex/exchange/orders'
import type { ComponentType } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'

/** What other features will put into the ticket. */

type ChallengeTargetSheetProps = {
  visible: boolean
  onClose: () => void
  onPick: (target: ChallengeTarget) => void
  contentStyle?: StyleProp<ViewStyle>
}

/** The people search that covers the ticket. Without it there is no head-to-head to choose. */
export const ChallengeTargetSheet: ComponentType<ChallengeTargetSheetProps> | undefined = undefined
