import { useTheme } from '@quorvex/ui'
import { Stack } from 'expo-router'
import { ofOneSession, ofOneTurn } from './ofOneTurn'

type PlainStackProps = {
  screens: string[]
  screenLayout?: typeof ofOneTurn
}

/** A stack without headers on the theme's background: every group of screens is one. */
function PlainStack({ screens, screenLayout = ofOneTurn }: PlainStackProps) {
  const { theme } = useTheme()
  return (
    <Stack
      screenLayout={screenLayout}
      screenOptions={{
        headerShown: false,
        contentStyle: { backgroundColor: theme.colors.background },
      }}
    >
      {screens.map(name => (
        <Stack.Screen key={name} name={name} />
      ))}
    </Stack>
  )
}

export function AuthLayout() {
  return (
    <PlainStack screens={['phone', 'verify', 'sign-in', 'recover']} screenLayout={ofOneSession} />
  )
}

export function OnboardingLayout() {
  return <PlainStack screens={['profile']} />
}

export function MarketsStack() {
  return <PlainStack screens={['index', '[contest_id]', 'market/[market_id]', 'parlays']} />
}

export function ContestsStack() {
  return <PlainStack screens={['index']} />
}

export function PortfolioStack() {
  return <PlainStack screens={['index', 'order/[id]', 'parlay/[id]', 'history']} />
}
