import type { Id, PollAnswer, PollQuestion, PollResponse } from '@quorvex/api'
import { useAnswerQuestion, useEngagement, useServeQuestion } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import {
  Badge,
  Card,
  EmptyState,
  ListRow,
  SectionHeader,
  Text,
  tapFeedback,
  useTimeLeft,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import type { PlayProps } from '../playProps'
import { AnswerCard, TIME_IS_UP } from './AnswerCard'
import {
  deadlineOf,
  describeQuestion,
  isSameQuestion,
  isScored,
  questionBadge,
  responseTo,
  THANKS,
  unitsText,
} from './questions'
import { Summary } from './Summary'

/** Questions open and are resolved while players wait. */
const QUESTIONS_FRESH_MS = 10_000

const SECOND_MS = 1_000

/** The question that the player has opened, and until when it can be answered. */
type Asked = { question: PollQuestion; deadline?: number }

/** Questions against the clock, or for nothing but an opinion. */
export function PollPlay({ detail: { engagement, detail }, canPlay }: PlayProps<'poll'>) {
  const { questions = [] } = detail
  const hasResult = isScored(detail) && engagement.status !== 'cancelled'
  const contest = useEngagement(engagement.engagement_key, canPlay ? QUESTIONS_FRESH_MS : undefined)
  const serve = useServeQuestion()
  const answer = useAnswerQuestion(engagement.engagement_key)
  const [asked, setAsked] = useState<Asked>()
  // Before the contest tells of them: the questions opened here, and until when each can be answered.
  const [opened, setOpened] = useState<ReadonlyMap<Id, number | undefined>>(new Map())
  const isAsked = (question: PollQuestion) => asked && isSameQuestion(asked.question, question)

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
    const { poll_question_v2_id: id } = question
    tapFeedback()
    const begin = (deadline: number | undefined) =>
      setOpened(before => new Map(before).set(id, deadline))
    const running = opened.get(id) ?? deadlineOf(question)
    setAsked({ question, deadline: running })
    begin(running)
    serve.mutate(id, {
      onSuccess: ({ seconds_remaining: seconds }) => {
        const deadline = seconds == null ? undefined : Date.now() + seconds * 1000
        begin(deadline)
        ifStillAsked(question, { question, deadline })
      },
      // The time of the question runs now, and whoever has seen one can't leave any more.
      onSettled: () => void contest.refetch(),
    })
  }
  const send = (question: PollQuestion, given: Omit<PollAnswer, 'question_id'>) =>
    answer.mutate(
      { question_id: question.poll_question_v2_id, ...given },
      { onSuccess: () => ifStillAsked(question, undefined) },
    )
  const sendingTo = (question: PollQuestion) => {
    if (!answer.isPending) return undefined
    const { question_id } = answer.variables
    if (String(question_id) === String(question.poll_question_v2_id)) return 'this'
    // The clock of this one runs.
    return answer.isHeard ? undefined : 'another'
  }

  const openOnes = questions.filter(({ status }) => status === 'open')
  const others = questions.filter(({ status }) => status !== 'open')
  const isToEnd =
    canPlay &&
    engagement.status === 'locked' &&
    openOnes.some(question => !responseTo(question, detail))
  return (
    <VStack gap="lg">
      <Summary detail={detail} playerId={engagement.my_entry?.player_id} />
      {openOnes.length > 0 && (
        <VStack gap="sm">
          <SectionHeader title="Open now" />
          {isToEnd && (
            <Text variant="caption" color="textSecondary">
              Entries are closed. Answers count until the contest ends, which can be at any time.
            </Text>
          )}
          {openOnes.map(question => {
            const { poll_question_v2_id: id } = question
            const response = responseTo(question, detail)
            if (response) {
              const words = hasResult ? stakedText(response) : THANKS
              return <Answered key={id} question={question} words={words} />
            }
            if (isAsked(question)) {
              return (
                <AnswerCard
                  key={id}
                  question={question}
                  deadline={asked?.deadline}
                  sending={sendingTo(question)}
                  onAnswer={given => send(question, given)}
                />
              )
            }
            return (
              <Card key={id} padding="xs">
                <OpenQuestion
                  question={question}
                  canPlay={canPlay}
                  isNew={!opened.has(id)}
                  deadline={opened.get(id) ?? deadlineOf(question)}
                  onOpen={() => open(question)}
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
                  subtitle={describeQuestion(question, response, hasResult)}
                  trailing={<Badge {...questionBadge(question, response, hasResult)} />}
                />
              )
            })}
          </Card>
        </VStack>
      )}
      {[answer.error, asked && serve.error].map(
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

type OpenQuestionProps = {
  question: PollQuestion
  canPlay: boolean
  /** The player hasn't opened it here. */
  isNew: boolean
  /** Its time runs already. */
  deadline?: number
  onOpen: () => void
}

function OpenQuestion({ question, canPlay, isNew, deadline, onOpen }: OpenQuestionProps) {
  const { poll_question_v2_id, prompt, seconds_allowed: seconds } = question
  const secondsLeft = useTimeLeft(deadline ?? 0, SECOND_MS)
  const running = secondsLeft > 0 ? `${secondsLeft}s left` : TIME_IS_UP
  const allowed = seconds && isNew ? `${seconds}s once you start` : undefined
  return (
    <ListRow
      title={prompt}
      subtitle={deadline === undefined ? allowed : running}
      trailing={
        <Badge {...(canPlay ? { label: 'Answer', tone: 'primary' } : { label: 'Locked' })} />
      }
      disabled={!canPlay}
      onPress={onOpen}
      testID={`poll-question-${poll_question_v2_id}`}
    />
  )
}

function stakedText({ units, timed_out }: PollResponse): string {
  const late = timed_out ? ' · after the buzzer, so it scores nothing' : ''
  return `Answered · staked ${unitsText(units)} units${late}`
}

function Answered({ question, words }: { question: PollQuestion; words: string }) {
  return (
    <Card gap="xs">
      <Text variant="bodyMedium">{question.prompt}</Text>
      <Text variant="caption" color="textSecondary">
        {words}
      </Text>
    </Card>
  )
}
