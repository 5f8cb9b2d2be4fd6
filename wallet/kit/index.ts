/** UI components of the wallet package, in addition to those of `@quorvex/ui`. */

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
export { DatePicker } from './inputs/DatePicker'
export { Dropdown, type DropdownOption } from './inputs/Dropdown'
export { ImageUploader } from './inputs/ImageUploader'
export { SearchBox } from './inputs/SearchBox'
export { TextInput } from './inputs/TextInput'
export { CustomKeyboard, CustomKeyboardRenderer } from './keyboard/CustomKeyboard'
export { KeyboardAwareScrollView } from './keyboard/KeyboardAwareScrollView'
export { KeyboardManagerProvider, useKeyboardManager } from './keyboard/KeyboardManagerProvider'
export { KeyboardProvider, useKeyboardAvoiding } from './keyboard/KeyboardProvider'
export { ODDS_KEYBOARD_LAYOUT, SIGNED_NUMERIC_KEYBOARD_LAYOUT } from './keyboard/layouts'
export { OutsideLink } from './OutsideLink'
export { Text } from './Text'
export { ThemeProvider, useTheme } from './ThemeProvider'
export { ToastContainer } from './ToastContainer'
export { darkTheme, lightTheme } from './themes'
export { toast } from './toasts'
export { colors } from './tokens'
export { useColors } from './useColors'
export { View } from './View'
