/*
 * Leads the player through five steps and decides where each one goes next. `step` is the single
 * source of the position: the rail, the swipe motion and the displayed view all follow from it.
 * The completion flags come from the wallet, not from the steps, so finished steps show as done
 * when the player returns. Steps report through callbacks, which end in `goTo`, while the close
 * button and the last step lead out of the walkthrough.
 */
import { Sheet } from '@quorvex/ui'
import { useWallet, useWalletSettings } from '@quorvex/wallet/core'
import { Button, Text, useTheme, View } from '@quorvex/wallet/kit'
import { useWalletOnboarding } from '@quorvex/wallet/money'
import { type ReactNode, useState } from 'react'
import { Pressable, useWindowDimensions } from 'react-native'
import Animated from 'react-native-reanimated'
import { DepositStep } from './DepositStep'
import { LimitsStep } from './LimitsStep'
import { PinStep } from './PinStep'
import { ProgressRail } from './ProgressRail'
import { useStepMotion } from './useStepMotion'
import { WelcomeStep } from './WelcomeStep'
import { WithdrawSetupStep } from './WithdrawSetupStep'

/**
 * The order sets both the position on the rail and what a swipe leads to. `complete` below must
 * list its flags in the same order.
 */
const STEPS = ['welcome', 'pin', 'deposit', 'withdraw_setup', 'limits'] as const
type Step = (typeof STEPS)[number]

/**
 * A window of 767 counts as mobile and one of 768 as desktop, unless `deviceMode` is given.
 */
const DESKTOP_WIDTH = 768
/** The time that the confirmation sheet takes to close. */
const SHEET_CLOSING_MS = 400

type WalletWalkthroughProps = {
  /** Called when the setup is complete, or when the player leaves it after the required steps. */
  onComplete: () => void
  /** Called when the player leaves before the required steps are complete. */
  onExit?: () => void
  /** Depends on the window's width by default. */
  deviceMode?: 'desktop' | 'mobile'
}

/** Guides a new player through the setup: terms, PIN, first deposit, bank link and limits. */
export function WalletWalkthrough({ onComplete, onExit, deviceMode }: WalletWalkthroughProps) {
  const { width } = useWindowDimensions()
  const { refreshSettings } = useWallet()
  const { agreeToTerms, setPin } = useWalletSettings()
  const { completion, isFullyComplete } = useWalletOnboarding()
  const { agreed_to_terms, pin_set, has_deposit, has_ach_account } = completion
  const [step, setStep] = useState<Step>('welcome')
  // Steps turn this off while they show a form or the checkout, so that a drag cannot discard it.
  const [isSwipeOn, setIsSwipeOn] = useState(true)
  const [isConfirmingExit, setIsConfirmingExit] = useState(false)

  const complete = [agreed_to_terms, pin_set, has_deposit, has_ach_account, isFullyComplete]
  const index = STEPS.indexOf(step)
  // Turns swiping on again for the next step. Without this, a deposit completed in the checkout
  // would leave it off, because that view never reports its closing.
  const goTo = (next: Step) => {
    setStep(next)
    setIsSwipeOn(true)
  }
  // Swiping forward needs a completed step, so a deposit can be skipped with its button but not
  // with a swipe. A result outside the list, such as -1 at index 0, keeps the current step.
  const motion = useStepMotion({
    index,
    directions: { next: index < STEPS.length - 1 && complete[index] === true, back: index > 0 },
    isSwipeable:
      isSwipeOn && (deviceMode ?? (width < DESKTOP_WIDTH ? 'mobile' : 'desktop')) === 'mobile',
    onSwipe: steps => goTo(STEPS[index + steps] ?? step),
  })

  // Serves completing, continuing and skipping alike. It passes over the bank link if the player
  // already has an ACH account.
  const afterDeposit = () => goTo(has_ach_account ? 'limits' : 'withdraw_setup')
  // Functions rather than elements, so that only the current step is created.
  const views: Record<Step, () => ReactNode> = {
    welcome: () => (
      <WelcomeStep
        agreedToTerms={agreed_to_terms}
        onAgree={async () => {
          // If this rejects, `goTo` does not run, and the error reaches the `attempt` in
          // `WelcomeStep`, which stays open.
          await agreeToTerms()
          goTo('pin')
        }}
        onContinue={() => goTo('pin')}
      />
    ),
    pin: () => (
      <PinStep
        hasPin={pin_set}
        onSetPin={async pin => {
          // The settings are refreshed before moving on, so that the PIN flag can be up to date
          // when the next step opens.
          await setPin(pin)
          await refreshSettings()
          goTo('deposit')
        }}
        onContinue={() => goTo('deposit')}
      />
    ),
    deposit: () => (
      <DepositStep
        hasDeposit={has_deposit}
        onDepositComplete={afterDeposit}
        onContinue={afterDeposit}
        onSkip={afterDeposit}
        onSwipeEnabledChange={setIsSwipeOn}
      />
    ),
    withdraw_setup: () => (
      <WithdrawSetupStep
        hasAchAccount={has_ach_account}
        onComplete={() => goTo('limits')}
        onContinue={() => goTo('limits')}
        onSkip={() => goTo('limits')}
        onSwipeEnabledChange={setIsSwipeOn}
      />
    ),
    limits: () => <LimitsStep isComplete={isFullyComplete} onFinish={onComplete} />,
  }
  // The `key` mounts a new view for each step, so no local state carries over. The close button
  // lies outside the animated view and stays still while a step moves.
  return (
    <View style={{ flex: 1, flexDirection: 'row', paddingLeft: 8 }}>
      <ProgressRail index={index} complete={complete} />
      <View style={{ flex: 1, overflow: 'hidden' }} {...motion.touches}>
        <Animated.View key={step} style={[{ flex: 1 }, motion.style]}>
          {views[step]()}
        </Animated.View>
        <CloseButton
          onPress={() => (agreed_to_terms && pin_set ? onComplete() : setIsConfirmingExit(true))}
        />
      </View>
      <ExitQuestion
        visible={isConfirmingExit}
        onStay={() => setIsConfirmingExit(false)}
        onExit={() => {
          // Closes the sheet first and calls `onExit` after the closing time, because the parent
          // may remove the walkthrough and cut the animation short.
          setIsConfirmingExit(false)
          setTimeout(() => onExit?.(), SHEET_CLOSING_MS)
        }}
      />
    </View>
  )
}

/**
 * Is 32 wide, and `hitSlop` adds 8 on each side, for a touch area of 48.
 */
function CloseButton({ onPress }: { onPress: () => void }) {
  const { surface, border } = useTheme().theme.colors
  return (
    <Pressable
      role="button"
      aria-label="Leave the set-up"
      hitSlop={8}
      onPress={onPress}
      style={{
        position: 'absolute',
        top: 12,
        right: 12,
        width: 32,
        height: 32,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: 16,
        borderWidth: 1,
        borderColor: border.default,
        backgroundColor: surface.elevated,
      }}
    >
      <Text color="tertiary">✕</Text>
    </Pressable>
  )
}

type ExitQuestionProps = { visible: boolean; onStay: () => void; onExit: () => void }

/**
 * Dismissing the sheet counts as staying. Only the "Exit for Now" button leaves.
 */
function ExitQuestion({ visible, onStay, onExit }: ExitQuestionProps) {
  return (
    <Sheet
      visible={visible}
      onClose={onStay}
      title="Exit Wallet Setup?"
      size="compact"
      footer={
        <View gap="xs">
          <Button fullWidth onPress={onStay}>
            Continue Setup
          </Button>
          <Button fullWidth variant="ghost" onPress={onExit}>
            Exit for Now
          </Button>
        </View>
      }
    >
      <Text color="secondary">
        You need to accept the terms and set a PIN before using the wallet. You can come back to
        finish anytime.
      </Text>
    </Sheet>
  )
}
