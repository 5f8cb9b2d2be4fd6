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

/** The question that the player has opened, and until when it can be answered. */
type Asked = { question: PollQuestion; deadline?: number }

/** Questions against the clock, or for nothing but an opinion. */
export function PollPlay({ detail: { engagement, detail }, canPlay }: PlayProps<'poll'>) {
  const { questions = [] } = detail
  const serve = useServeQuestion()
  const answer = useAnswerQuestion()
  const [asked, setAsked] = useState<Asked>()

  if (questions.length === 0) {
    return (
      <EmptyState
        icon="poll"
        title="No questions yet"
        description="The organizer hasn't published any questions."
      />
    )
  }

  /** Whatever comes back is about one question. The player may have gone on to another since. */
  const ifStillAsked = (question: PollQuestion, next: Asked | undefined) =>
    setAsked(current => (current && isSameQuestion(current.question, question) ? next : current))

  const open = (question: PollQuestion) => {
    tapFeedback()
    setAsked({ question })
    serve.mutate(question.poll_question_v2_id, {
      onSuccess: ({ seconds_remaining: seconds }) => {
        if (seconds == null) return
        ifStillAsked(question, { question, deadline: Date.now() + seconds * 1000 })
      },
    })
  }
  const send = (question: PollQuestion, given: Omit<PollAnswer, 'question_id'>) =>
    answer.mutate(
      { question_id: question.poll_question_v2_id, ...given },
      { onSuccess: () => ifStillAsked(question, undefined) },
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
            if (asked && isSameQuestion(asked.question, question)) {
              return (
                <AnswerCard
                  key={id}
                  question={question}
                  deadline={asked.deadline}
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
