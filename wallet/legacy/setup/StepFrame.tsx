/*
 * Provides the shared layout and small parts of the setup steps. `StepFrame` puts scrolling
 * content above an optional fixed footer, and `StepDone` builds a finished step on top of it. The
 * headings and buttons keep the same look and heading level in each step that uses them.
 */
import { Announced } from '@quorvex/platform/Announced'
import { Button, Text, View } from '@quorvex/wallet/kit'
import type { ReactNode } from 'react'
import { ScrollView } from 'react-native'

/**
 * Limits both the content and the footer, so that their edges line up on wide screens.
 */
const MAX_WIDTH = 500

type StepFrameProps = { children: ReactNode; footer?: ReactNode }

/** A step's content, which scrolls, above its buttons, which are always visible. */
export function StepFrame({ children, footer }: StepFrameProps) {
  // The top padding of 56 keeps the content below the walkthrough's close button, which ends at
  // 44. With `handled`, a tap on a button works while the keyboard is open, instead of only
  // closing the keyboard.
  return (
    <View style={{ flex: 1 }}>
      <ScrollView
        // Makes the content focusable, so that it can be scrolled with the keyboard.
        tabIndex={0}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{
          gap: 16,
          width: '100%',
          maxWidth: MAX_WIDTH,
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
          style={{ width: '100%', maxWidth: MAX_WIDTH, alignSelf: 'center' }}
        >
          {footer}
        </View>
      )}
    </View>
  )
}

type StepHeadingProps = { title: string; text: string }

/**
 * Uses level 2, as does the title in `StepDone`, so a step has the same heading structure before
 * and after its completion.
 */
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

/** Shown instead of a step that the player has already completed. */
export function StepDone({ title, text, onContinue }: StepDoneProps) {
  // The large tick stays outside `Announced`, which holds just the title and the text.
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

/**
 * Does not navigate by itself. The step decides which view comes before the current one.
 */
export function BackButton({ onPress }: { onPress: () => void }) {
  return (
    <Button variant="ghost" size="sm" onPress={onPress}>
      Back
    </Button>
  )
}

/** A button for a secondary action. */
export function SmallButton({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Button variant="ghost" size="sm" onPress={onPress} style={{ alignSelf: 'center' }}>
      {title}
    </Button>
  )
}
