import { errorMessage } from '@quorvex/frame/queries'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Fieldset, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import type { Wizard } from './useWizard'

type StepPageProps = {
  /** The request that saves the step. */
  write: { isPending: boolean; error: Error | null }
  title: string
  text: string
  /** The input fields. */
  children: ReactNode
  below?: ReactNode
  action?: string
  canContinue?: boolean
  onContinue: () => void
  /** Continues without saving the step, such as "Skip for now". */
  link?: { title: string; onPress: () => void }
}

/** The layout of a wizard step: the question at the top, the button that continues at the bottom. */
export function StepPage({
  write: { isPending: isBusy, error },
  title,
  text,
  children,
  below,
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
        <Fieldset isSending={isBusy}>{children}</Fieldset>
        {below}
      </VStack>
      {error && (
        <Announced urgent>
          <Text color="negative">{errorMessage(error, 'Something went wrong')}</Text>
        </Announced>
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
