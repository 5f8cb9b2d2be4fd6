/*
 * Decides between the light and dark theme and shares the result through a React context. A forced
 * mode comes first, then the chosen preference, then the device's colour scheme. Components read
 * the outcome with `useTheme`, and change it through setters that update the provider's own state
 * and also tell the parent. The chosen theme goes to `BrowserStyles` too.
 */
import { createContext, type ReactNode, useContext, useState } from 'react'
import { useColorScheme } from 'react-native'
import { BrowserStyles } from './BrowserStyles'
import { type Theme, type ThemeMode, themes } from './themes'

export type AppearancePreference = ThemeMode | 'system'
type Experience = 'trading' | 'simple'

type ThemeContextValue = {
  theme: Theme
  mode: ThemeMode
  isDark: boolean
  preference: AppearancePreference
  /**
   * While a mode is forced, this changes the preference but not the mode that is shown.
   */
  setPreference: (preference: AppearancePreference) => void
  setMode: (mode?: ThemeMode) => void
  experience: Experience
  setExperience: (experience: Experience) => void
}

type ThemeProviderProps = {
  children: ReactNode
  /** The mode until the device has reported its colour scheme. */
  initialMode?: ThemeMode
  forcedMode?: ThemeMode
  /**
   * If given, the parent component stores the preference and receives changes through `onPreferenceChange`.
   * Otherwise the provider stores it.
   */
  preference?: AppearancePreference
  onPreferenceChange?: (preference: AppearancePreference) => void
  experience?: Experience
  onExperienceChange?: (experience: Experience) => void
  defaultExperience?: Experience
}

/**
 * The default is null so that `useTheme` can tell when there is no provider above it.
 */
const ThemeContext = createContext<ThemeContextValue | null>(null)

export function ThemeProvider({
  children,
  initialMode = 'light',
  forcedMode,
  preference: givenPreference,
  onPreferenceChange,
  experience: givenExperience,
  onExperienceChange,
  defaultExperience = 'trading',
}: ThemeProviderProps) {
  const [ownPreference, setOwnPreference] = useState<AppearancePreference>('system')
  const [ownExperience, setOwnExperience] = useState(defaultExperience)
  const deviceScheme = useColorScheme()

  // A value from the parent wins over the provider's own state. If the parent passes one and
  // doesn't update it after a change, the old value stays in effect.
  const preference = givenPreference ?? ownPreference
  const experience = givenExperience ?? ownExperience
  // Anything but "dark" or "light", such as null, counts as not reported.
  const deviceMode =
    deviceScheme === 'dark' ? 'dark' : deviceScheme === 'light' ? 'light' : initialMode
  const mode = forcedMode ?? (preference === 'system' ? deviceMode : preference)

  const setPreference = (next: AppearancePreference) => {
    // Also stored when the parent holds the preference, so the last choice applies if the parent
    // stops passing one.
    setOwnPreference(next)
    onPreferenceChange?.(next)
  }
  const setExperience = (next: Experience) => {
    setOwnExperience(next)
    onExperienceChange?.(next)
  }

  return (
    <ThemeContext
      value={{
        theme: themes[mode],
        mode,
        isDark: mode === 'dark',
        preference,
        setPreference,
        // Without an argument, the theme follows the device again.
        setMode: next => setPreference(next ?? 'system'),
        experience,
        setExperience,
      }}
    >
      <BrowserStyles theme={themes[mode]} />
      {children}
    </ThemeContext>
  )
}

/**
 * Provides the theme again inside an `Activity`. If it changes while the `Activity` is hidden, React only
 * updates some of the components in it.
 */
export function ThemeRelay({ children }: { children: ReactNode }) {
  return <ThemeContext value={useTheme()}>{children}</ThemeContext>
}

export function useTheme(): ThemeContextValue {
  const value = useContext(ThemeContext)
  if (!value) throw new Error('useTheme must be used within a <ThemeProvider> from @quorvex/ui')
  return value
}
