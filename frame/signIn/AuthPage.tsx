import { IconButton, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { FormPage } from './FormPage'

type AuthPageProps = {
  title: string
  subtitle: string
  /** "close" leaves the sign-in, "back" leads one screen back. */
  control?: 'close' | 'back'
  onBack: () => void
  children: ReactNode
}

const CONTROLS = {
  close: { icon: 'x', label: 'Close' },
  back: { icon: 'chevron-left', label: 'Back' },
} as const

/** Every step of signing in looks the same: what is asked, the fields, one button. */
export function AuthPage({ title, subtitle, control = 'back', onBack, children }: AuthPageProps) {
  return (
    <FormPage>
      <VStack gap="xl">
        <View style={{ alignSelf: 'flex-start' }}>
          <IconButton
            {...CONTROLS[control]}
            size={26}
            color="textSecondary"
            reach={12}
            onPress={onBack}
          />
        </View>
        <VStack gap="sm">
          <Text variant="display" role="heading" aria-level={1}>
            {title}
          </Text>
          <Text color="textSecondary">{subtitle}</Text>
        </VStack>
        <VStack gap="lg">{children}</VStack>
      </VStack>
    </FormPage>
  )
}
