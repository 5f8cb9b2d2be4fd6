import type { PollAnswer, PollQuestion, PollResponse } from '@quorvex/api'
import { useAnswerQuestion, useServeQuestion } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import {
  Badge,
  Card,
  EmptyState,
  ListRow,
  SectionHeader,
  Text,
  tapFeedback,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import type { PlayProps } from '../playProps'
import { AnswerCard } from './AnswerCard'
import { describeQuestion, isSameQuestion, questionBadge, responseTo, unitsText } from './questions'
import { Summary } from './Summary'

/** Questions against the clock, or for nothing but an opinion. */
export function PollPlay({ detail: { engagement, detail }, canPlay }: PlayProps<'poll'>) {
  const { questions = [] } = detail
  /** Until when each question can be answered. */
  const [deadlines, setDeadlines] = useState<ReadonlyMap<string, number>>(new Map())
  const serve = useServeQuestion((questionId, seconds) => {
    if (seconds == null) return
    const deadline = Date.now() + seconds * 1000
    setDeadlines(known => new Map(known).set(String(questionId), deadline))
  })
  const answer = useAnswerQuestion()
  const [asked, setAsked] = useState<PollQuestion>()

  if (questions.length === 0) {
    return (
      <EmptyState
        icon="poll"
        title="No questions yet"
        description="The organizer hasn't published any questions."
      />
    )
  }

  const open = (question: PollQuestion) => {
    tapFeedback()
    setAsked(question)
    serve.mutate(question.poll_question_v2_id)
  }
  const send = (question: PollQuestion, given: Omit<PollAnswer, 'question_id'>) =>
    answer.mutate(
      { question_id: question.poll_question_v2_id, ...given },
      {
        // The player may have gone on to another since.
        onSuccess: () => setAsked(now => (now && isSameQuestion(now, question) ? undefined : now)),
      },
    )

  const openOnes = questions.filter(({ status }) => status === 'open')
  const others = questions.filter(({ status }) => status !== 'open')
  return (
    <VStack gap="lg">
      <Summary detail={detail} playerId={engagement.my_entry?.player_id} />
      {openOnes.length > 0 && (
        <VStack gap="sm">
          <SectionHeader title="Open now" />
          {openOnes.map(question => {
            const { poll_question_v2_id: id } = question
            const response = responseTo(question, detail)
            if (response) return <Answered key={id} question={question} response={response} />
            if (asked && isSameQuestion(asked, question)) {
              return (
                <AnswerCard
                  key={id}
                  question={question}
                  deadline={deadlines.get(String(id))}
                  // While only the contest is still being read anew, the clock of the next one runs.
                  isSending={answer.isPending && !answer.isHeard}
                  onAnswer={given => send(question, given)}
                />
              )
            }
            return (
              <Card key={id} padding="xs">
                <ListRow
                  title={question.prompt}
                  subtitle={
                    question.seconds_allowed
                      ? `${question.seconds_allowed}s once you start`
                      : undefined
                  }
                  trailing={
                    <Badge
                      {...(canPlay ? { label: 'Answer', tone: 'primary' } : { label: 'Locked' })}
                    />
                  }
                  disabled={!canPlay}
                  onPress={() => open(question)}
                  testID={`poll-question-${id}`}
                />
              </Card>
            )
          })}
        </VStack>
      )}
      {others.length > 0 && (
        <VStack gap="sm">
          <SectionHeader title={openOnes.length > 0 ? 'Other questions' : 'Questions'} />
          <Card padding="xs">
            {others.map(question => {
              const response = responseTo(question, detail)
              return (
                <ListRow
                  key={question.poll_question_v2_id}
                  title={question.prompt}
                  subtitle={describeQuestion(question, response)}
                  trailing={<Badge {...questionBadge(question, response)} />}
                />
              )
            })}
          </Card>
        </VStack>
      )}
      {[answer.error, serve.error].map(
        (error, index) =>
          error && (
            <Text key={index} variant="caption" color="negative">
              {errorMessage(error)}
            </Text>
          ),
      )}
    </VStack>
  )
}

type AnsweredProps = { question: PollQuestion; response: PollResponse }

function Answered({ question, response: { units, timed_out } }: AnsweredProps) {
  const late = timed_out ? ' · after the buzzer, so it scores nothing' : ''
  return (
    <Card gap="xs">
      <Text variant="bodyMedium">{question.prompt}</Text>
      <Text variant="caption" color="textSecondary">
        {`Answered · staked ${unitsText(units)} units${late}`}
      </Text>
    </Card>
  )
}
