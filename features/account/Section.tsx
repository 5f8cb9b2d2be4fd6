/*
 * Provides the layout that the account sections share: a title above a card, with notes and
 * buttons inside. `LinkSection` is composed of the other parts and adds navigation. With a
 * heading, its text becomes a pressable row that leads to the same page as the button below it.
 * Without one, only the button navigates.
 */
import { Button, Card, Icon, SectionHeader, spacing, Text, VStack } from '@quorvex/ui'
import { type Href, Link, router } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable, View } from 'react-native'

export function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <VStack gap="sm">
      <SectionHeader title={title} />
      <Card gap="md">{children}</Card>
    </VStack>
  )
}

type LinkSectionProps = {
  title: string
  /**
   * Turns the text into a pressable row with a chevron. An empty string counts as no heading.
   */
  heading?: string
  text: string
  action: string
  href: Href
  testID?: string
}

/** A section that links to a page of its own. */
export function LinkSection({ title, heading, text, action, href, testID }: LinkSectionProps) {
  // Pushes the page, as the `push` link on the heading does, so going back returns here from
  // either.
  const open = () => router.push(href)
  return (
    <Section title={title}>
      {heading ? (
        <Link push asChild href={href}>
          <Pressable style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
            <View style={{ flex: 1 }}>
              <Text variant="bodyMedium">{heading}</Text>
              <Note text={text} />
            </View>
            <Icon name="chevron-right" size={18} color="textTertiary" />
          </Pressable>
        </Link>
      ) : (
        <Note text={text} />
      )}
      <SectionButton title={action} onPress={open} testID={testID} />
    </Section>
  )
}

export function Note({ text }: { text: string }) {
  return (
    <Text variant="caption" color="textSecondary">
      {text}
    </Text>
  )
}

/**
 * Keeps a button as wide as its content, where a stretching parent would make it fill the card.
 */
const BELOW_TEXT = { alignSelf: 'flex-start' } as const

/** A ghost button has no border: cancel its padding, so that its label aligns with the text above. */
const GHOST_STYLE = { marginLeft: -spacing.lg }

type SectionButtonProps = {
  title: string
  onPress: () => void
  variant?: 'secondary' | 'ghost' | 'destructive'
  testID?: string
}

/**
 * Takes `variant` out of the props because the style depends on it too. A 'ghost' button gets both
 * styles. For the other variants the second entry is `false`, which React Native ignores.
 */
export function SectionButton({ variant = 'secondary', ...buttonProps }: SectionButtonProps) {
  return (
    <Button
      variant={variant}
      {...buttonProps}
      style={[BELOW_TEXT, variant === 'ghost' && GHOST_STYLE]}
    />
  )
}
