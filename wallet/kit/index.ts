/** The wallet's own components, beside the design system's. */

export { alert } from './alert'
export { Button } from './Button'
export {
  BankIcon,
  BankInstantIcon,
  CheckCircleIcon,
  ChevronLeftIcon,
  ClockCircleIcon,
  CloseIcon,
  CreditCardIcon,
  CryptoIcon,
  DepositIcon,
  GearIcon,
  getAccountTypeIcon,
  HistoryIcon,
  LockIcon,
  MoonIcon,
  PayPalIcon,
  PlusIcon,
  QuorvexIcon,
  ShieldIcon,
  SpeedometerIcon,
  StarIcon,
  TrashIcon,
  WithdrawIcon,
  XCircleIcon,
} from './icons/icons'
export { Text } from './Text'
export { TextInput } from './TextInput'
export { ThemeProvider, useTheme } from './ThemeProvider'
export { ToastContainer } from './ToastContainer'
export { darkTheme, lightTheme } from './themes'
export { toast } from './toasts'
export { colors } from './tokens'
export { useColors } from './useColors'
export { View } from './View'
