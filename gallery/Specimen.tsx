/*
 * Provides the layout that the gallery's sections share: a captioned block for an example, and a
 * row for small items.
 */
import { Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'

/** An example of a component, with a caption above it. */
export function Specimen({ name, children }: { name: string; children: ReactNode }) {
  return (
    <VStack gap="sm">
      <Text variant="caption" color="textSecondary">
        {name}
      </Text>
      {children}
    </VStack>
  )
}

/**
 * Wraps onto new lines, so a long list of items stays within a narrow window.
 */
export function Row({ children }: { children: ReactNode }) {
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 }}>
      {children}
    </View>
  )
}
