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
  setPreference: (preference: AppearancePreference) => void
  setMode: (mode?: ThemeMode) => void
  experience: Experience
  setExperience: (experience: Experience) => void
}

type ThemeProviderProps = {
  children: ReactNode
  /** The mode until the device has told its colour scheme. */
  initialMode?: ThemeMode
  forcedMode?: ThemeMode
  /** Given, the owner holds the preference and hears of changes; else the provider keeps its own. */
  preference?: AppearancePreference
  onPreferenceChange?: (preference: AppearancePreference) => void
  experience?: Experience
  onExperienceChange?: (experience: Experience) => void
  defaultExperience?: Experience
}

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

  const preference = givenPreference ?? ownPreference
  const experience = givenExperience ?? ownExperience
  const deviceMode =
    deviceScheme === 'dark' ? 'dark' : deviceScheme === 'light' ? 'light' : initialMode
  const mode = forcedMode ?? (preference === 'system' ? deviceMode : preference)

  const setPreference = (next: AppearancePreference) => {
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
 * Hands the theme on anew inside an `Activity`: of a change while that was hidden, React tells only part of
 * what lies in it.
 */
export function ThemeAgain({ children }: { children: ReactNode }) {
  return <ThemeContext value={useTheme()}>{children}</ThemeContext>
}

export function useTheme(): ThemeContextValue {
  const value = useContext(ThemeContext)
  if (!value) throw new Error('useTheme must be used within a <ThemeProvider> from @quorvex/ui')
  return value
}
