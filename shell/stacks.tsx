/*
 * Builds a stack navigator for each folder of pages, through one shared component that sets the
 * titles, the background and the wrapper around each screen. A title is looked up by folder and
 * route name, so `index` in `(tabs)/markets` needs the key `(tabs)/markets/index`.
 */
import { useTheme } from '@quorvex/ui'
import { Stack } from 'expo-router'
import { PAGE_TITLES } from './pageTitles'
import { remountOnSignOut, remountWithPlayerSession } from './sessionScreens'

type PlainStackProps = {
  /** The folder of these screens in `routes`. */
  folder: string
  /**
   * Route names relative to the folder, without `.tsx`. They also form the second half of the
   * title's key.
   */
  screens: string[]
  screenLayout?: typeof remountWithPlayerSession
}

/** The stack navigator that every group of screens uses. */
function PlainStack({ folder, screens, screenLayout = remountWithPlayerSession }: PlainStackProps) {
  const { theme } = useTheme()
  return (
    <Stack
      screenLayout={screenLayout}
      screenOptions={({ route }) => ({
        title: PAGE_TITLES[`${folder}/${route.name}`],
        headerShown: false,
        contentStyle: { backgroundColor: theme.colors.background },
      })}
    >
      {screens.map(name => (
        <Stack.Screen key={name} name={name} />
      ))}
    </Stack>
  )
}

/**
 * Replaces the default wrapper, which would remount these pages as soon as signing in changes the
 * player session.
 */
export function AuthLayout() {
  return (
    <PlainStack
      folder="(auth)"
      screens={['phone', 'verify', 'sign-in', 'recover']}
      screenLayout={remountOnSignOut}
    />
  )
}

export function OnboardingLayout() {
  return <PlainStack folder="(onboarding)" screens={['profile']} />
}

export function MarketsStack() {
  return (
    <PlainStack
      folder="(tabs)/markets"
      screens={['index', '[contest_id]', 'market/[market_id]', 'parlays']}
    />
  )
}

export function ContestsStack() {
  return <PlainStack folder="(tabs)/contests" screens={['index']} />
}

export function PortfolioStack() {
  return (
    <PlainStack
      folder="(tabs)/portfolio"
      screens={['index', 'order/[id]', 'parlay/[id]', 'history']}
    />
  )
}
