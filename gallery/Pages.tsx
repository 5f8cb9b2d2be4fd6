/*
 * Shows the parts that frame a page: its header, section headers, containers of set widths and a
 * form body that makes way for the keyboard. The content is fixed and the component keeps no
 * state, so pressing a chip doesn't move the selection.
 */
import {
  Badge,
  Button,
  Card,
  Chip,
  ContentContainer,
  Field,
  HStack,
  KeyboardAvoider,
  PageHeader,
  SectionHeader,
  Text,
} from '@quorvex/ui'
import { View } from 'react-native'
import { Specimen } from './Specimen'
import { doNothing } from './samples'

/** The components from which every page is built. */
export function Pages() {
  // A container has no look of its own to go by, so each one holds a sunken card whose edges show
  // how wide it is. The form body sits in a view 280 high, because on this scrolling page it has
  // no screen height to fill; the fixed height gives it bounds.
  return (
    <>
      <Specimen name="Page header">
        <PageHeader
          title="Harbor at Summit"
          subtitle="Sunday, 3:07 PM"
          eyebrow={<Badge label="Live" tone="live" />}
          actions={<Button title="Share" size="sm" variant="secondary" leftIcon="share" />}
          filters={
            <HStack gap="sm">
              <Chip label="Game" selected onPress={doNothing} />
              <Chip label="Players" onPress={doNothing} />
            </HStack>
          }
          onBack={doNothing}
        />
      </Specimen>
      <Specimen name="Section header">
        <SectionHeader title="Open orders" />
        <SectionHeader
          title="Settled"
          right={<Button title="See all" variant="link" onPress={doNothing} />}
        />
      </Specimen>
      <Specimen name="Content container">
        {(['narrow', 'default', 'wide'] as const).map(width => (
          <ContentContainer key={width} width={width}>
            <Card tone="sunken">
              <Text align="center">{width}</Text>
            </Card>
          </ContentContainer>
        ))}
      </Specimen>
      <Specimen name="The body of a form">
        <View style={{ height: 280 }}>
          <KeyboardAvoider contentStyle={{ gap: 12 }}>
            <Field label="E-mail" placeholder="you@example.com" />
            <Button title="Continue" fullWidth />
          </KeyboardAvoider>
        </View>
      </Specimen>
    </>
  )
}
