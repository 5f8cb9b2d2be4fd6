/*
 * Tells players that they are using practice money, and lets them read what that means or change
 * balance. PracticeMode mounts the banner depending on the active balance, and the banner owns the
 * one piece of state: which of its two sheets is open. ZeltoCoinsExplainer keeps no state and
 * reports back through callbacks. The usual path runs from the banner to the explainer, then
 * through `switchBalance` to the balance sheet. Choosing another kind of balance there unmounts
 * the banner together with both sheets.
 */
import { handoffToSheet } from '@quorvex/frame'
import { BalanceSheet } from '@quorvex/frame/balance'
import { useActiveBalance } from '@quorvex/frame/player'
import {
  Button,
  Divider,
  HStack,
  Icon,
  radius,
  Sheet,
  spacing,
  Text,
  useTheme,
  VStack,
  withAlpha,
} from '@quorvex/ui'
import { useState } from 'react'
import { Pressable } from 'react-native'

/**
 * Text for the explainer, shown in this order. Nothing here enforces the rules, so a change in how
 * practice orders work needs a change of wording too. Titles serve as React keys and must stay
 * unique.
 */
const RULES = [
  {
    title: 'The prices are real',
    line: 'You trade against the same board everyone else does, at the prices they see. Only what you spend is different.',
  },
  {
    title: 'Orders fill straight away',
    line: 'An Zelto order takes a price that’s already there rather than waiting for one, so it fills the moment you place it.',
  },
  {
    title: 'No limit orders',
    line: 'Naming a price means resting on the board until someone takes it, and Zelto Coins don’t rest — so market orders only.',
  },
  {
    title: 'Positions run to the end',
    line: 'For the same reason, there’s nothing for a sale to be taken out of. An Zelto position is held until the market settles.',
  },
  {
    title: 'A separate portfolio',
    line: 'Your Zelto positions and your real-money positions are kept apart. You’re looking at whichever balance you’re playing with.',
  },
  {
    title: 'Markets need a price to take',
    line: 'A market with nothing offered on it can’t be opened in practice mode, because there’d be nothing to fill against.',
  },
]

/** A banner on every tab while the player uses practice money. */
export function PracticeMode() {
  // For any other type this gives `false`, which React renders as nothing. The banner's state is
  // dropped with it.
  return useActiveBalance().marketType === 'FREE' && <PracticeBanner />
}

/** A component of its own, so that its sheets are closed when the banner appears again. */
function PracticeBanner() {
  const { colors } = useTheme().theme
  // One value instead of two booleans, so the two sheets can't both be marked visible. Null means
  // that neither is open.
  const [openSheet, setOpenSheet] = useState<'explainer' | 'balance' | null>(null)
  const close = () => setOpenSheet(null)

  // Runs in two steps: `close` takes the state from 'explainer' to null, and the callback later
  // sets 'balance'. Setting 'balance' directly would hide one sheet and show the other in the same
  // render, without the handoff between them.
  const switchBalance = () => {
    close()
    handoffToSheet(() => setOpenSheet('balance'))
  }
  // Both sheets stay mounted beside the banner and are driven by `visible`. They are siblings of
  // the Pressable rather than its children, so touches inside a sheet don't belong to the banner's
  // button.
  return (
    <>
      <Pressable
        role="button"
        testID="practice-mode"
        aria-label="Practice mode, playing with Zelto Coins. What this means."
        onPress={() => setOpenSheet('explainer')}
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          gap: spacing.xs,
          minHeight: 32,
          borderBottomWidth: 1,
          borderBottomColor: withAlpha(colors.brandAccent, 0.3),
          backgroundColor: withAlpha(colors.brandAccent, 0.16),
        }}
      >
        <Icon name="circle-alert" size={14} color="brandAccent" />
        {/* In the text colour, because the accent colour has too little contrast with the tinted background. */}
        <Text variant="label">PRACTICE MODE · ZELTO COINS</Text>
        <Icon name="chevron-right" size={14} color="brandAccent" />
      </Pressable>
      <ZeltoCoinsExplainer
        visible={openSheet === 'explainer'}
        onClose={close}
        onSwitchBalance={switchBalance}
      />
      <BalanceSheet visible={openSheet === 'balance'} onClose={close} />
    </>
  )
}

type ZeltoCoinsExplainerProps = {
  visible: boolean
  onClose: () => void
  /**
   * Has to close this sheet as well, because the button at the bottom calls only this and not
   * `onClose`.
   */
  onSwitchBalance: () => void
}

/**
 * Doesn't open the balance sheet itself. That sheet belongs to the banner, which can keep the two
 * from overlapping and still be there after this one has closed.
 */
function ZeltoCoinsExplainer({ visible, onClose, onSwitchBalance }: ZeltoCoinsExplainerProps) {
  const { colors } = useTheme().theme
  return (
    <Sheet visible={visible} onClose={onClose} title="Practice mode">
      <VStack>
        <HStack
          align="flex-start"
          padding="md"
          style={{
            borderRadius: radius.md,
            backgroundColor: withAlpha(colors.brandAccent, 0.12),
          }}
        >
          <Icon name="circle-alert" size={20} color="brandAccent" />
          <Text style={{ flex: 1 }}>
            You’re playing with Zelto Coins. Nothing you do here moves real money.
          </Text>
        </HStack>
        <Text color="textSecondary">
          Zelto Coins are practice currency. They can’t be bought, can’t be withdrawn, and never
          turn into cash — so nothing is asked of you to use them: no ID check, no location, no
          deposit.
        </Text>
        <Divider />
        <Text variant="label" color="textSecondary">
          WHAT CHANGES
        </Text>
        {RULES.map(({ title, line }) => (
          <VStack key={title} gap="xs">
            <Text variant="bodyMedium">{title}</Text>
            <Text variant="caption" color="textSecondary">
              {line}
            </Text>
          </VStack>
        ))}
        <Divider />
        <Text variant="caption" color="textSecondary">
          Switch to cash or promo bucks whenever you want. Your Zelto Coins stay where they are.
        </Text>
        <Button
          title="Change balance"
          fullWidth
          testID="zelto-explainer-switch"
          onPress={onSwitchBalance}
        />
      </VStack>
    </Sheet>
  )
}
