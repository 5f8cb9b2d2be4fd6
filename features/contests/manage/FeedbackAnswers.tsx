/*
 * Shows each question of a feedback poll with its answers and their counts, and renders nothing
 * for other campaign types. Each question keeps its own limit on how many answers are visible, so
 * expanding one leaves the others as they are.
 */
import type { PollQuestion } from '@quorvex/api'
import { counted } from '@quorvex/exchange/engagements'
import { ShowMore } from '@quorvex/frame'
import { Card, HStack, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import type { ToolProps } from '../play/playProps'

/** Players may have typed a hundred different answers to one question. */
const SHOWN_AT_ONCE = 20

/** What players have answered. Trivia tells it to everybody, question by question. */
export function FeedbackAnswers({ contest: { detail } }: ToolProps<'poll'>) {
  if (detail.campaign_type !== 'feedback') return null
  return (
    <Card title="Answers" gap="lg">
      {detail.questions?.map(question => (
        <AnswersTo key={question.poll_question_v2_id} question={question} />
      ))}
    </Card>
  )
}

function AnswersTo({ question }: { question: PollQuestion }) {
  const { prompt, options = [], response_count: count = 0 } = question
  const [shown, setShown] = useState(SHOWN_AT_ONCE)
  // `ShowMore` takes a paged list, but all answers are already in memory, so the fetching flags
  // stay false and the next page only raises the limit. With 45 answers it shows 20, then 40, then
  // all 45, because 45 > 60 is false and `hasNextPage` ends.
  const more = {
    hasNextPage: options.length > shown,
    isFetchingNextPage: false,
    isFetchNextPageError: false,
    fetchNextPage: async () => setShown(shown + SHOWN_AT_ONCE),
  }
  return (
    <VStack gap="sm">
      <VStack gap="none">
        <Text variant="bodyMedium">{prompt}</Text>
        <Text variant="caption" color="textSecondary">
          {counted(count, 'answer')}
        </Text>
      </VStack>
      {options.slice(0, shown).map(({ poll_question_option_id, label, response_count }) => (
        <HStack key={poll_question_option_id} align="flex-start" gap="md">
          <Text selectable style={{ flex: 1 }}>
            {label}
          </Text>
          <Text variant="num">{response_count ?? '—'}</Text>
        </HStack>
      ))}
      <ShowMore list={more} />
    </VStack>
  )
}
