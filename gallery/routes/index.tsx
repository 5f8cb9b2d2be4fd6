/*
 * Shows the gallery's sections, either at the width of the window or in frames of several widths.
 * The address holds the whole choice: the controls write its parameters, the router renders the
 * page again, and the page reads them back. A view can therefore be linked to, and the frames can
 * ask for the same page with their own parameters.
 */
import {
  ContentContainer,
  HStack,
  PageHeader,
  SegmentedControl,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import type { ComponentType } from 'react'
import { ScrollView } from 'react-native'
import { Buttons } from '../Buttons'
import { Cards } from '../Cards'
import { Choices } from '../Choices'
import { Data } from '../Data'
import { Fields } from '../Fields'
import { Foundations } from '../Foundations'
import { Overlays } from '../Overlays'
import { Pages } from '../Pages'
import { States } from '../States'
import { Swipe } from '../Swipe'
import { Values } from '../Values'
import { Widths } from '../Widths'

/**
 * A name here is at once the heading, the label in the controls and the value in the address, so
 * renaming a section breaks links to it. The order is the order on the page.
 */
const SECTIONS: Record<string, ComponentType> = {
  Foundations,
  Values,
  Buttons,
  Swipe,
  Choices,
  Fields,
  Cards,
  Data,
  States,
  Pages,
  Overlays,
}

/**
 * Shares the section parameter with the names above, so no section may be called this.
 */
const ALL = 'All'

type GalleryParams = {
  /** Shows only this section, for example `?section=Fields`. */
  section?: string
  /** "one" uses the window's width. "all" shows three widths, each in both themes. */
  widths?: string
  /** If set, hides the gallery's own controls. The iframes of `Widths` use it. */
  plain?: string
}

export default function Gallery() {
  const { colors } = useTheme().theme
  // With no parameters, the page shows all sections at the window's width, with the controls.
  const { section = ALL, widths = 'one', plain } = useLocalSearchParams<GalleryParams>()
  // "Fields" leaves one entry and "All" keeps the full list. An unknown name leaves none, so the
  // page shows just its controls, from which another section can be chosen.
  const shown = Object.entries(SECTIONS).filter(([name]) => section === ALL || name === section)
  // For every width, the section is passed on by name, because each frame loads this route afresh.
  // The frames' address has no widths parameter, so inside them it falls back to "one"; if it were
  // passed on, the frames would contain frames without end.
  return (
    <ScrollView style={{ flex: 1, backgroundColor: colors.background }} role="main">
      <ContentContainer width={widths === 'all' ? 'full' : 'wide'}>
        <VStack gap="3xl" style={{ paddingVertical: 32 }}>
          {!plain && <Controls section={section} widths={widths} />}
          {widths === 'all' ? (
            <Widths section={section} />
          ) : (
            shown.map(([name, Section]) => (
              <VStack key={name} gap="xl">
                <Text variant="h2" role="heading" aria-level={2}>
                  {name}
                </Text>
                <Section />
              </VStack>
            ))
          )}
        </VStack>
      </ContentContainer>
    </ScrollView>
  )
}

/**
 * Keeps no state of its own. Each control sets one parameter and leaves the others, so a change of
 * theme doesn't lose the chosen section.
 */
function Controls({ section, widths }: { section: string; widths: string }) {
  // This is the theme in effect, not the parameter, so the control shows the right side even when
  // the address names no theme. The layout reads the parameter that the control sets.
  const { mode } = useTheme()
  return (
    <PageHeader
      title="Design system"
      subtitle="Every component, in every state"
      filters={
        <>
          <SegmentedControl
            options={[ALL, ...Object.keys(SECTIONS)].map(value => ({ value, label: value }))}
            value={section}
            onChange={next => router.setParams({ section: next })}
          />
          <HStack style={{ flexWrap: 'wrap' }}>
            <SegmentedControl
              options={[
                { value: 'light', label: 'Light' },
                { value: 'dark', label: 'Dark' },
              ]}
              value={mode}
              onChange={theme => router.setParams({ theme })}
              style={{ width: 160 }}
            />
            <SegmentedControl
              options={[
                { value: 'one', label: 'This width' },
                { value: 'all', label: 'Every width' },
              ]}
              value={widths}
              onChange={next => router.setParams({ widths: next })}
              style={{ width: 240 }}
            />
          </HStack>
        </>
      }
    />
  )
}
