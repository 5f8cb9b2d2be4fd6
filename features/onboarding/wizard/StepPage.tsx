import { Button, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import type { Wizard } from './useWizard'

type StepPageProps = {
  wizard: Wizard
  title: string
  text: string
  children: ReactNode
  action?: string
  canContinue?: boolean
  onContinue: () => void
  /** A way on without the step's own action. */
  link?: { title: string; onPress: () => void }
}

/** One question of the wizard: what is asked at the top, the way on at the bottom. */
export function StepPage({
  wizard: { isBusy, error },
  title,
  text,
  children,
  action = 'Continue',
  canContinue = true,
  onContinue,
  link,
}: StepPageProps) {
  return (
    <VStack gap="lg" flex={1}>
      <VStack gap="sm">
        <Text variant="h1" role="heading" aria-level={1}>
          {title}
        </Text>
        <Text color="textSecondary">{text}</Text>
      </VStack>
      <VStack gap="md" flex={1}>
        {children}
      </VStack>
      {error && (
        <View role="alert">
          <Text color="negative">{error}</Text>
        </View>
      )}
      <VStack gap="sm">
        <Button
          title={isBusy ? 'Saving…' : action}
          size="lg"
          fullWidth
          loading={isBusy}
          disabled={!canContinue}
          onPress={onContinue}
        />
        {link && !isBusy && <Button variant="link" {...link} />}
      </VStack>
    </VStack>
  )
}

export type StepProps = { wizard: Wizard }
