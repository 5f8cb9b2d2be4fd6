/** The wallet's own components, beside the design system's. */

export { alert } from './alert'
export { Button } from './Button'
export { Text } from './Text'
export { TextInput } from './TextInput'
export { ThemeProvider, useTheme } from './ThemeProvider'
export { ToastContainer } from './ToastContainer'
export { darkTheme, lightTheme } from './themes'
export { toast } from './toasts'
export { colors } from './tokens'
export { useColors } from './useColors'
export { View } from './View'
