/*
 * Lets the player see the balances, pick the one that funds orders, and go on to the wallet.
 * BalanceSheet joins the loaded balance with the balance_preference setting into one option per
 * kind, and BalanceOption draws each as a radio button. A press saves the new kind through the
 * settings mutation; the selection itself is read back from the player settings. WalletLink
 * decides from the player's record which page its button opens, or whether there is a button at
 * all.
 */
import { navigateFromOverlay, RetryRow } from '@quorvex/frame'
import {
  BALANCES,
  type BalanceKind,
  useBalance,
  useMe,
  usePlayerSettings,
  useSaveSetting,
  useSettingRows,
  useSettingsQuery,
} from '@quorvex/frame/player'
import { isOnboardingComplete, isUnderMinAge, MIN_AGE } from '@quorvex/frame/profileRules'
import {
  Button,
  Divider,
  HStack,
  Icon,
  radius,
  Sheet,
  Spinner,
  spacing,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { Pressable } from 'react-native'
import { BalanceAmount } from './BalanceAmount'
import { BALANCE_LABELS } from './balanceKinds'

type BalanceSheetProps = {
  visible: boolean
  onClose: () => void
  /** Closes what is open beneath the sheet, before the wallet opens. */
  onLeave?: () => void
}

/** Shows all three balances, and lets the player choose the one that funds orders. */
export function BalanceSheet({ visible, onClose, onLeave }: BalanceSheetProps) {
  // Tells settings that are still loading from loaded settings that lack the preference; the texts
  // below differ between the two.
  const hasSettings = useSettingsQuery().data !== undefined
  const { balancePreference } = usePlayerSettings()
  const { rows } = useSettingRows()
  const { data: balance, isLoadingError, refetch } = useBalance()
  // One mutation serves all the options, so a pending save blocks every one of them until it ends.
  const saveSetting = useSaveSetting()

  // Supplies both the setting_id to save under and the kinds on offer. Without this row no option
  // can be pressed.
  const preference = rows.find(row => row.name === 'balance_preference')
  // Until the settings have loaded, none of the balances is marked as selected or unavailable.
  const current = hasSettings ? balancePreference : undefined
  // Without a preference row this is true while the settings load and false afterwards, so the
  // caption doesn't claim too early that the balance is unavailable.
  const hasZelto = preference ? preference.options.includes('zelto') : !hasSettings

  const captions: Record<BalanceKind, string> = {
    cash: 'Deposits, winnings and payouts.',
    promo: 'Must be won or lost on a trade — never withdrawn.',
    zelto: hasZelto
      ? 'Play-money contests only. No verification or location needed.'
      : 'Play-money contests. Not available on your account yet.',
  }
  // The amount stays undefined until the balance has loaded, which shows as a dash. Once it has
  // loaded, a field that is missing from it counts as 0.
  const options = (Object.keys(captions) as BalanceKind[]).map(kind => ({
    kind,
    caption: captions[kind],
    amount: balance && (balance[BALANCES[kind].field] ?? 0),
    selected: kind === current,
    disabled: !preference || (kind === 'zelto' && !hasZelto),
    isWaiting: saveSetting.isPending,
    saving: saveSetting.isPending && kind !== current,
    // Pressing the option that is already selected saves nothing.
    onPress: () => {
      if (preference && kind !== current) {
        saveSetting.mutate({ setting_id: preference.setting_id, value: kind })
      }
    },
  }))

  return (
    <Sheet visible={visible} onClose={onClose} title="Your balance" size="compact">
      <VStack>
        <Text color="textSecondary">
          {preference || !hasSettings
            ? 'Orders are funded from whichever you pick here.'
            : 'Showing both balances. Choosing which one funds your orders isn’t available yet — orders use cash.'}
        </Text>
        <VStack role="radiogroup" aria-label="Your balance">
          {options.map(option => (
            <BalanceOption key={option.kind} {...option} />
          ))}
        </VStack>
        {isLoadingError && <RetryRow message="Couldn't load your balance." onRetry={refetch} />}
        <Divider />
        <WalletLink
          onClose={() => {
            // The sheet closes first, then whatever lies beneath it.
            onClose()
            onLeave?.()
          }}
        />
      </VStack>
    </Sheet>
  )
}

type BalanceOptionProps = {
  kind: BalanceKind
  amount: number | undefined
  caption: string
  selected: boolean
  disabled: boolean
  /** Whether it can't be selected right now, because another choice is still being saved. */
  isWaiting: boolean
  saving: boolean
  onPress: () => void
}

/**
 * Both disabled and isWaiting block presses, but only disabled dims the option, so the options
 * don't fade during each save.
 */
function BalanceOption({
  kind,
  amount,
  caption,
  selected,
  disabled,
  isWaiting,
  saving,
  onPress,
}: BalanceOptionProps) {
  const { colors } = useTheme().theme
  const { label, currency } = BALANCE_LABELS[kind]
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-disabled={disabled || isWaiting}
      disabled={disabled || isWaiting}
      testID={`balance-${kind}`}
      onPress={onPress}
      style={{
        gap: spacing.xs,
        padding: spacing.md,
        borderRadius: radius.md,
        borderWidth: selected ? 1.5 : 1,
        borderColor: selected ? colors.primary : colors.border,
        backgroundColor: selected ? colors.surfaceMuted : 'transparent',
        opacity: disabled ? 0.5 : 1,
      }}
    >
      <HStack gap="sm">
        {selected && <Icon name="check" size={16} color="primary" />}
        <Text variant="bodyMedium" style={{ flex: 1 }}>
          {label}
        </Text>
        {saving && <Spinner />}
        <BalanceAmount amount={amount} currency={currency} />
      </HStack>
      <Text variant="caption" color="textSecondary">
        {caption}
      </Text>
    </Pressable>
  )
}

/**
 * Covers four cases: too young, verified, complete but unverified, and incomplete. The age check
 * comes first and replaces the button with a note, even for a verified player.
 */
function WalletLink({ onClose }: { onClose: () => void }) {
  const { data: player } = useMe()
  // Until the player's record has loaded, assume that the player is verified. If not, the
  // wallet asks for what is missing.
  const isVerified = !player || player.vouched_status === 'verified'
  // Matters only once the record has loaded and shows an unverified player; until then isVerified
  // is true and settles both the title and the route.
  const isComplete = isOnboardingComplete(player)

  if (isUnderMinAge(player?.dob)) {
    return (
      <Text variant="caption" color="textSecondary">
        {`Deposits and cash trades open up at ${MIN_AGE}. Promo bucks work in the meantime.`}
      </Text>
    )
  }
  const title = isVerified
    ? 'Open wallet'
    : isComplete
      ? 'Set up your wallet'
      : 'Finish setting up your account'
  // Only an unverified player with an incomplete profile is sent to onboarding, because the wallet
  // can't be verified without those details.
  const open = () =>
    navigateFromOverlay(onClose, () =>
      router.push(isVerified || isComplete ? '/wallet' : '/(onboarding)/profile'),
    )
  return (
    <>
      <Button title={title} fullWidth onPress={open} />
      {!isVerified && !isComplete && (
        <Text variant="caption" color="textSecondary">
          We need your name, date of birth and a verified email before a wallet can be verified.
        </Text>
      )}
    </>
  )
}
