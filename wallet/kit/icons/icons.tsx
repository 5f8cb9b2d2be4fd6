/*
 * Draws the wallet's icons as SVG from the path tables. The named components fix a name, and some
 * of them a default size, and leave the drawing to `SvgIcon` or, for symbols on a disc, to
 * `CircleIcon`. Code that has a payment account instead of an icon name calls
 * `getAccountTypeIcon`, which chooses the component. Size and colour come from props alone, so
 * callers that want theme colours must pass them.
 */
import type { PaymentAccountType } from '@quorvex/api'
import { Logo } from '@quorvex/ui'
import { View } from 'react-native'
import { Circle, Path, Svg } from 'react-native-svg'
import { type IconPath, iconPaths, symbolPaths } from './iconPaths'

/** White by default, because most of these icons are shown on a coloured background. */
type IconProps = { size?: number; color?: string }

export const CreditCardIcon = (props: IconProps) => <SvgIcon name="card" {...props} />
export const CryptoIcon = (props: IconProps) => <SvgIcon name="crypto" {...props} />
export const BankIcon = (props: IconProps) => <SvgIcon name="bank" {...props} />
export const BankInstantIcon = (props: IconProps) => <SvgIcon name="bankInstant" {...props} />
export const PayPalIcon = (props: IconProps) => <SvgIcon name="payPal" {...props} />
export const ShieldIcon = (props: IconProps) => <SvgIcon name="shield" {...props} />
/**
 * The fixed size stands before the spread props, so a caller's `size` replaces it. An explicit
 * `size={undefined}` replaces it too, and `SvgIcon` then falls back to 20.
 */
export const DepositIcon = (props: IconProps) => <SvgIcon name="deposit" size={24} {...props} />
export const WithdrawIcon = (props: IconProps) => <SvgIcon name="withdraw" size={24} {...props} />
export const HistoryIcon = (props: IconProps) => <SvgIcon name="history" {...props} />
export const GearIcon = (props: IconProps) => <SvgIcon name="gear" {...props} />
export const CloseIcon = (props: IconProps) => <SvgIcon name="close" size={16} {...props} />
export const LockIcon = (props: IconProps) => <SvgIcon name="lock" size={16} {...props} />
export const PlusIcon = (props: IconProps) => <SvgIcon name="plus" size={16} {...props} />
export const ChevronLeftIcon = (props: IconProps) => (
  <SvgIcon name="chevronLeft" size={16} {...props} />
)
export const SpeedometerIcon = (props: IconProps) => <SvgIcon name="speedometer" {...props} />
export const MoonIcon = (props: IconProps) => <SvgIcon name="moon" {...props} />
export const TrashIcon = (props: IconProps) => <SvgIcon name="trash" {...props} />

/** Marks the default payment method. */
export const StarIcon = ({ filled = false, ...props }: IconProps & { filled?: boolean }) => (
  <SvgIcon name={filled ? 'starFilled' : 'star'} size={16} {...props} />
)

type CircleIconProps = IconProps & {
  /** Makes the disc solid and its mark white. */
  bgColor?: string
}

export const CheckCircleIcon = (props: CircleIconProps) => <CircleIcon symbol="check" {...props} />
export const XCircleIcon = (props: CircleIconProps) => <CircleIcon symbol="cross" {...props} />
export const ClockCircleIcon = (props: CircleIconProps) => <CircleIcon symbol="clock" {...props} />

/** The logo is taller than it is wide. */
export function QuorvexIcon({ size = 20, color = '#fff' }: IconProps) {
  // `size` is the height, and the width follows from the ratio of 45 to 58. The default height of
  // 20 gives a width of about 15.5.
  const width = (size * 45) / 58
  return (
    <View style={{ width, height: size, justifyContent: 'center' }}>
      <Logo size={width} color={color} />
    </View>
  )
}

/**
 * Returns a rendered element, not a component. `achType` matters only for `ach` accounts, where
 * `ibf` selects the instant bank icon and anything else the plain one.
 */
export function getAccountTypeIcon(
  accountType: PaymentAccountType,
  achType?: string,
  size = 20,
  color = '#fff',
) {
  const isLinkedBank = accountType === 'ach' && achType === 'ibf'
  // Unknown kinds, which a newer service may send, get the card icon.
  const Icon = isLinkedBank ? BankInstantIcon : (METHOD_ICONS[accountType] ?? CreditCardIcon)
  return <Icon size={size} color={color} />
}

/**
 * Typed by account type, so a type added to `PaymentAccountType` fails to compile until it has an
 * icon here.
 */
const METHOD_ICONS: Record<PaymentAccountType, typeof BankIcon> = {
  ach: BankIcon,
  card: CreditCardIcon,
  crypto: CryptoIcon,
  paypal: PayPalIcon,
  quorvex: QuorvexIcon,
}

type SvgIconProps = IconProps & { name: keyof typeof iconPaths }

function SvgIcon({ name, size = 20, color = '#fff' }: SvgIconProps) {
  // The annotation widens the entry to `IconPath`. Without it, the optional fields could not be
  // read from icons whose paths leave them out.
  const strokes: IconPath[] = iconPaths[name]
  // The fill and the outline of an icon can share the same `d`, so the key of a path also contains
  // `filled`.
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      {strokes.map(({ d, width = 1.5, filled = false, opacity }) => (
        <Path
          key={`${d}${filled}`}
          d={d}
          fill={filled ? color : 'none'}
          stroke={color}
          // Translucent fills have no outline.
          strokeWidth={filled && opacity ? 0 : width}
          strokeLinecap="round"
          strokeLinejoin="round"
          opacity={opacity}
        />
      ))}
    </Svg>
  )
}

/**
 * Without `bgColor`, the disc is a faint tint of `color`, at 12 percent, and the mark has the full
 * colour. With `bgColor`, `color` has no effect.
 */
function CircleIcon({
  symbol,
  size = 48,
  color = '#fff',
  bgColor,
}: CircleIconProps & { symbol: keyof typeof symbolPaths }) {
  const { d, width } = symbolPaths[symbol]
  // The disc reaches the edges of the view box, so `size` is its diameter.
  return (
    <Svg width={size} height={size} viewBox="0 0 48 48">
      <Circle cx={24} cy={24} r={24} fill={bgColor ?? color} opacity={bgColor ? 1 : 0.12} />
      <Path
        d={d}
        fill="none"
        stroke={bgColor ? '#fff' : color}
        strokeWidth={width}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  )
}
