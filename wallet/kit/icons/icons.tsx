import type { PaymentAccountType } from '@quorvex/api'
import { Logo } from '@quorvex/ui'
import { View } from 'react-native'
import { Circle, Path, Svg } from 'react-native-svg'
import { drawings, marks, type Stroke } from './drawings'

/** White by default, because most of these icons are shown on a coloured background. */
type IconProps = { size?: number; color?: string }

export const CreditCardIcon = (props: IconProps) => <Drawing name="card" {...props} />
export const CryptoIcon = (props: IconProps) => <Drawing name="crypto" {...props} />
export const BankIcon = (props: IconProps) => <Drawing name="bank" {...props} />
export const BankInstantIcon = (props: IconProps) => <Drawing name="bankInstant" {...props} />
export const PayPalIcon = (props: IconProps) => <Drawing name="payPal" {...props} />
export const ShieldIcon = (props: IconProps) => <Drawing name="shield" {...props} />
export const DepositIcon = (props: IconProps) => <Drawing name="deposit" size={24} {...props} />
export const WithdrawIcon = (props: IconProps) => <Drawing name="withdraw" size={24} {...props} />
export const HistoryIcon = (props: IconProps) => <Drawing name="history" {...props} />
export const GearIcon = (props: IconProps) => <Drawing name="gear" {...props} />
export const CloseIcon = (props: IconProps) => <Drawing name="close" size={16} {...props} />
export const LockIcon = (props: IconProps) => <Drawing name="lock" size={16} {...props} />
export const PlusIcon = (props: IconProps) => <Drawing name="plus" size={16} {...props} />
export const ChevronLeftIcon = (props: IconProps) => (
  <Drawing name="chevronLeft" size={16} {...props} />
)
export const SpeedometerIcon = (props: IconProps) => <Drawing name="speedometer" {...props} />
export const MoonIcon = (props: IconProps) => <Drawing name="moon" {...props} />
export const TrashIcon = (props: IconProps) => <Drawing name="trash" {...props} />

/** Marks the default payment method. */
export const StarIcon = ({ filled = false, ...props }: IconProps & { filled?: boolean }) => (
  <Drawing name={filled ? 'starFilled' : 'star'} size={16} {...props} />
)

type DiscIconProps = IconProps & {
  /** Makes the disc solid and its mark white. */
  bgColor?: string
}

export const CheckCircleIcon = (props: DiscIconProps) => <Disc mark="check" {...props} />
export const XCircleIcon = (props: DiscIconProps) => <Disc mark="cross" {...props} />
export const ClockCircleIcon = (props: DiscIconProps) => <Disc mark="clock" {...props} />

/** The logo is taller than it is wide. */
export function QuorvexIcon({ size = 20, color = '#fff' }: IconProps) {
  const width = (size * 45) / 58
  return (
    <View style={{ width, height: size, justifyContent: 'center' }}>
      <Logo size={width} color={color} />
    </View>
  )
}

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

const METHOD_ICONS: Record<PaymentAccountType, typeof BankIcon> = {
  ach: BankIcon,
  card: CreditCardIcon,
  crypto: CryptoIcon,
  paypal: PayPalIcon,
  quorvex: QuorvexIcon,
}

type DrawingProps = IconProps & { name: keyof typeof drawings }

function Drawing({ name, size = 20, color = '#fff' }: DrawingProps) {
  const strokes: Stroke[] = drawings[name]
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

function Disc({
  mark,
  size = 48,
  color = '#fff',
  bgColor,
}: DiscIconProps & { mark: keyof typeof marks }) {
  const { d, width } = marks[mark]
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
