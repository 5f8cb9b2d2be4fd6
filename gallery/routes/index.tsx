import { ContentContainer, PageHeader, Text, useTheme, VStack } from '@quorvex/ui'
import { useLocalSearchParams } from 'expo-router'
import type { ComponentType } from 'react'
import { ScrollView, View } from 'react-native'
import { Buttons } from '../Buttons'
import { Cards } from '../Cards'
import { Data } from '../Data'
import { Foundations } from '../Foundations'
import { Inputs } from '../Inputs'
import { Overlays } from '../Overlays'
import { States } from '../States'

const SECTIONS: Record<string, ComponentType> = {
  Foundations,
  Buttons,
  Inputs,
  Cards,
  Data,
  States,
  Overlays,
}

/** `?section=Inputs` shows one section alone. */
export default function Gallery() {
  const { colors } = useTheme().theme
  const { section: only } = useLocalSearchParams<{ section?: string }>()
  const shown = Object.entries(SECTIONS).filter(([name]) => !only || name === only)
  return (
    <ScrollView style={{ flex: 1, backgroundColor: colors.background }} role="main">
      <ContentContainer width="wide">
        <VStack gap="3xl" style={{ paddingVertical: 32 }}>
          <PageHeader title="Design system" subtitle="Every component, in every state" />
          {shown.map(([name, Section]) => (
            <View key={name} testID={`section-${name}`}>
              <VStack gap="lg">
                <Text variant="h2" role="heading" aria-level={2}>
                  {name}
                </Text>
                <Section />
              </VStack>
            </View>
          ))}
        </VStack>
      </ContentContainer>
    </ScrollView>
  )
}
