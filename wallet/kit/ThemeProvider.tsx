/*
 * Supplies the kit's components with the light or dark theme. The provider combines the chosen
 * mode with the device's colour scheme, and `useTheme` hands out the result.
 */
import { createContext, type ReactNode, useContext, useState } from 'react'
import { useColorScheme } from 'react-native'
import { darkTheme, type KitTheme, lightTheme } from './themes'

type KitMode = 'auto' | KitTheme['mode']

type KitThemeContextValue = {
  theme: KitTheme
  mode: KitTheme['mode']
  setMode: (mode: KitMode) => void
  isDark: boolean
}

/**
 * The default is null so that `useTheme` can detect a missing provider.
 */
const KitThemeContext = createContext<KitThemeContextValue | null>(null)

type ThemeProviderProps = {
  children: ReactNode
  /** The initial value. Afterwards, only `setMode` changes the mode. */
  initialMode?: KitMode
}

export function ThemeProvider({ children, initialMode = 'auto' }: ThemeProviderProps) {
  const [chosenMode, setMode] = useState(initialMode)
  const deviceMode = useSystemColorScheme()
  // 'auto' keeps following the device. A fixed choice ignores it: 'dark' on a light device gives
  // the dark theme.
  const mode = chosenMode === 'auto' ? deviceMode : chosenMode
  const isDark = mode === 'dark'

  return (
    <KitThemeContext value={{ theme: isDark ? darkTheme : lightTheme, mode, setMode, isDark }}>
      {children}
    </KitThemeContext>
  )
}

export function useTheme(): KitThemeContextValue {
  const value = useContext(KitThemeContext)
  if (!value) throw new Error('useTheme must be used within a ThemeProvider')
  return value
}

/**
 * Anything but 'dark', including a missing preference, counts as light.
 */
function useSystemColorScheme(): KitTheme['mode'] {
  return useColorScheme() === 'dark' ? 'dark' : 'light'
}
