/*
 * Lists the topics of the guide and opens the one that is pressed. The rows follow the order of
 * TOPICS, without sorting by priority here, and each passes its topic's id on as the route
 * parameter that the topic page looks up. Below the list, a player whose tips are turned off gets
 * a button to turn them on again.
 */
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { DoneButton } from '@quorvex/frame'
import {
  Button,
  Card,
  ContentContainer,
  Divider,
  HStack,
  ListRow,
  spacing,
  Text,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { Fragment } from 'react'
import { ScrollView } from 'react-native'
import { useGuidanceState, useResetGuidance } from '../queries'
import { TOPICS } from './topics'

export function GuideIndex() {
  const paddingBottom = useScrollBottomPadding()
  // Before the service's state has loaded, this is undefined or holds only changes made on this
  // device. Those never set graduatedAt, so the card about tips being off waits for the real
  // state.
  const { data } = useGuidanceState()
  // A successful reset writes the service's answer into the cache entry that useGuidanceState
  // reads. The card therefore disappears by itself once that answer has no graduatedAt, and no
  // local state is needed.
  const reset = useResetGuidance()
  return (
    <ScrollView>
      <ContentContainer
        width="narrow"
        style={{
          paddingTop: spacing.xl,
          paddingBottom,
        }}
      >
        <VStack gap="lg">
          <HStack justify="space-between">
            <Text variant="h1" role="heading" aria-level={1} style={{ flexShrink: 1 }}>
              How Quorvex works
            </Text>
            <DoneButton home="/account" />
          </HStack>
          <Text color="textSecondary">
            An exchange for sports. There is no house — every price here was set by another player,
            and you can sell a position back before the game ends.
          </Text>
          <Card padding="none">
            {TOPICS.map(({ id, title }, index) => (
              <Fragment key={id}>
                {index > 0 && <Divider />}
                <ListRow
                  title={title}
                  chevron
                  onPress={() =>
                    router.push({ pathname: '/account/guide/[topic]', params: { topic: id } })
                  }
                />
              </Fragment>
            ))}
          </Card>
          {data?.guidance.graduatedAt && (
            <Card tone="sunken" gap="md">
              <Text variant="caption" color="textSecondary">
                Tips are off — you have been around long enough that the app stopped explaining
                itself.
              </Text>
              <Button
                variant="secondary"
                title="Show tips again"
                loading={reset.isPending}
                onPress={() => reset.mutate()}
              />
            </Card>
          )}
        </VStack>
      </ContentContainer>
    </ScrollView>
  )
}
