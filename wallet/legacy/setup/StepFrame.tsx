import { Announced } from '@quorvex/platform/Announced'
import { Button, Text, View } from '@quorvex/wallet/kit'
import type { ReactNode } from 'react'
import { ScrollView } from 'react-native'

const WIDEST = 500

type StepFrameProps = { children: ReactNode; footer?: ReactNode }

/** A step's content, which scrolls, over its buttons, which stay. */
export function StepFrame({ children, footer }: StepFrameProps) {
  return (
    <View style={{ flex: 1 }}>
      <ScrollView
        // By keyboard, too, a long step can be read to its end.
        tabIndex={0}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{
          gap: 16,
          width: '100%',
          maxWidth: WIDEST,
          alignSelf: 'center',
          paddingTop: 56,
          paddingBottom: 24,
          paddingHorizontal: 16,
        }}
      >
        {children}
      </ScrollView>
      {footer && (
        <View
          gap="xs"
          padding="md"
          style={{ width: '100%', maxWidth: WIDEST, alignSelf: 'center' }}
        >
          {footer}
        </View>
      )}
    </View>
  )
}

type StepHeadingProps = { title: string; text: string }

export function StepHeading({ title, text }: StepHeadingProps) {
  return (
    <View gap="xs">
      <Text variant="h2" center role="heading" aria-level={2}>
        {title}
      </Text>
      <Text color="secondary" center>
        {text}
      </Text>
    </View>
  )
}

type StepDoneProps = { title: string; text?: string; onContinue: () => void }

/** What a step shows once its part of the set-up is done. */
export function StepDone({ title, text, onContinue }: StepDoneProps) {
  return (
    <StepFrame
      footer={
        <Button fullWidth onPress={onContinue}>
          Continue
        </Button>
      }
    >
      <View gap="sm" paddingVertical="xxl" style={{ alignItems: 'center' }}>
        <Text color="success" style={{ fontSize: 56 }}>
          ✓
        </Text>
        <Announced style={{ gap: 8 }}>
          <Text variant="h2" color="success" center role="heading" aria-level={2}>
            {title}
          </Text>
          {text && (
            <Text color="secondary" center>
              {text}
            </Text>
          )}
        </Announced>
      </View>
    </StepFrame>
  )
}

export function BackButton({ onPress }: { onPress: () => void }) {
  return (
    <Button variant="ghost" size="sm" onPress={onPress}>
      Back
    </Button>
  )
}

/** What may be done besides. */
export function SmallButton({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Button variant="ghost" size="sm" onPress={onPress} style={{ alignSelf: 'center' }}>
      {title}
    </Button>
  )
}
