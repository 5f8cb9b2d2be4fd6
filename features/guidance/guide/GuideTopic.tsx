/*
 * Shows one topic of the guide, chosen by the id in the route. The body is split at its empty
 * lines, and each paragraph becomes its own text with the paragraph itself as the key, so no two
 * paragraphs of a topic may be the same. An id that matches no topic leads to a message with a way
 * back to the list.
 */
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { goBack } from '@quorvex/frame'
import { ContentContainer, EmptyState, spacing, Text, VStack } from '@quorvex/ui'
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { Pressable, ScrollView } from 'react-native'
import { TOPIC_BY_ID } from './topics'

export function GuideTopic() {
  const paddingBottom = useScrollBottomPadding()
  const { topic: id = '' } = useLocalSearchParams<{ topic?: string }>()
  // Undefined for an unknown id, for example from a link to a topic that was since renamed. The
  // button shown then replaces the route, so that going back does not return to the dead page.
  const topic = TOPIC_BY_ID.get(id)
  return (
    <ScrollView>
      <ContentContainer
        width="narrow"
        style={{
          paddingTop: spacing.lg,
          paddingBottom,
        }}
      >
        <VStack gap="lg">
          <Pressable
            accessibilityRole="button"
            style={{ alignSelf: 'flex-start', paddingVertical: spacing.md }}
            onPress={() => goBack('/account/guide')}
          >
            <Text color="textSecondary">‹ How Quorvex works</Text>
          </Pressable>
          {topic ? (
            <>
              <Stack.Screen options={{ title: topic.title }} />
              <Text variant="h1" role="heading" aria-level={1}>
                {topic.title}
              </Text>
              {topic.body.split('\n\n').map(paragraph => (
                <Text key={paragraph} color="textSecondary">
                  {paragraph}
                </Text>
              ))}
            </>
          ) : (
            <EmptyState
              icon="search"
              title="That guide has moved"
              description="It may have been renamed or folded into another topic."
              actionLabel="See all guides"
              onAction={() => router.replace('/account/guide')}
            />
          )}
        </VStack>
      </ContentContainer>
    </ScrollView>
  )
}
