/*
 * Gives a page its padding, an optional back button and an optional title above the children. By
 * default all of this moves together in a ScrollView; with scrolls set, it sits in a plain View
 * that fills the space.
 */
import { ChevronLeftIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import type { ReactNode } from 'react'
import { Pressable, ScrollView } from 'react-native'

type BackButtonProps = { label: string; color?: string; onPress: () => void }

function BackButton({ label, color, onPress }: BackButtonProps) {
  const { theme } = useTheme()
  const ink = color ?? theme.colors.text.secondary
  // The padding enlarges the pressable area by 8 on each side, and the equal negative margin keeps
  // the label aligned with the content below.
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        alignSelf: 'flex-start',
        gap: 4,
        padding: 8,
        margin: -8,
      }}
    >
      <ChevronLeftIcon size={14} color={ink} />
      <Text variant="caption" style={{ color: ink }}>
        {label}
      </Text>
    </Pressable>
  )
}

type PageProps = {
  back?: { label: string; onPress: () => void }
  title?: string
  /** Whether the children scroll by themselves. */
  scrolls?: boolean
  children: ReactNode
}

export function Page({ back, title, scrolls = false, children }: PageProps) {
  const content = (
    <>
      {back && <BackButton {...back} />}
      {title && (
        <Text variant="label" bold color="secondary" role="heading" aria-level={2}>
          {title}
        </Text>
      )}
      {children}
    </>
  )
  if (scrolls) {
    return (
      <View gap="md" padding="md" style={{ flex: 1 }}>
        {content}
      </View>
    )
  }
  // With "handled", a button responds to the first tap while the keyboard is open, instead of that
  // tap only closing the keyboard.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={{ gap: 16, padding: 16, paddingBottom: 48 }}
    >
      {content}
    </ScrollView>
  )
}
