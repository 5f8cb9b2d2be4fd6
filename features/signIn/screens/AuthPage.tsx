/*
 * Stacks a leave button, a heading with its subtitle, and the step's own controls inside
 * `FormPage`, so that a step supplies only its texts, its children and what happens on leaving.
 */
import { Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { FormPage } from './FormPage'
import { LeaveButton } from './LeaveButton'

type AuthPageProps = {
  /**
   * May contain a line break to control the wrapping, as in "Reset your\npassword".
   */
  title: string
  subtitle: string
  leave?: 'close' | 'back'
  onLeave: () => void
  children: ReactNode
}

/** The layout that all sign-in steps share. */
export function AuthPage({ title, subtitle, leave = 'back', onLeave, children }: AuthPageProps) {
  return (
    <FormPage>
      <VStack gap="xl">
        <View style={{ alignSelf: 'flex-start' }}>
          <LeaveButton kind={leave} onPress={onLeave} />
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
