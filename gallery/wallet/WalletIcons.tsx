/*
 * Shows a fixed set of the kit's icons in a wrapping row of captioned cells. Each cell draws its
 * icon twice in the theme's text color: at size 48, and without a `size`, so that the icon's own
 * default applies.
 */
import { HStack, Text, useTheme, VStack } from '@quorvex/ui'
import * as kit from '@quorvex/wallet/kit'

/**
 * Built once, when the module loads. The name is the React key and also gives the caption, which
 * drops `Icon`: `BankInstantIcon` is shown as `BankInstant`. A new icon appears here only after it
 * is added to this list.
 */
const ICONS = Object.entries({
  CreditCardIcon: kit.CreditCardIcon,
  CryptoIcon: kit.CryptoIcon,
  QuorvexIcon: kit.QuorvexIcon,
  BankIcon: kit.BankIcon,
  BankInstantIcon: kit.BankInstantIcon,
  PayPalIcon: kit.PayPalIcon,
  ShieldIcon: kit.ShieldIcon,
  DepositIcon: kit.DepositIcon,
  WithdrawIcon: kit.WithdrawIcon,
  HistoryIcon: kit.HistoryIcon,
  GearIcon: kit.GearIcon,
  CloseIcon: kit.CloseIcon,
  LockIcon: kit.LockIcon,
  PlusIcon: kit.PlusIcon,
  ChevronLeftIcon: kit.ChevronLeftIcon,
  SpeedometerIcon: kit.SpeedometerIcon,
  MoonIcon: kit.MoonIcon,
  TrashIcon: kit.TrashIcon,
  StarIcon: kit.StarIcon,
  CheckCircleIcon: kit.CheckCircleIcon,
  XCircleIcon: kit.XCircleIcon,
  ClockCircleIcon: kit.ClockCircleIcon,
})

/** The wallet's icons, enlarged and in their normal size. */
export function WalletIcons() {
  const { colors } = useTheme().theme
  return (
    <HStack gap="lg" padding="lg" style={{ flexWrap: 'wrap' }}>
      {ICONS.map(([name, Icon]) => (
        <VStack key={name} gap="xs" align="center" style={{ width: 110 }}>
          <HStack gap="sm">
            <Icon size={48} color={colors.text} />
            <Icon color={colors.text} />
          </HStack>
          <Text variant="caption" color="textSecondary">
            {name.replace('Icon', '')}
          </Text>
        </VStack>
      ))}
    </HStack>
  )
}
