import type { PollQuestion, PollResponse } from '@quorvex/api'
import { useAnswerQuestion } from '@quorvex/exchange/engagements'
import { Badge, Card, ListRow, Text, tapFeedback, VStack } from '@quorvex/ui'
import { useRef } from 'react'
import type { View } from 'react-native'
import { Failure } from '../../Failure'
import { usePlayScroll } from '../../frame/PlayScroll'
import { AnswerCard } from './AnswerCard'
import { formatUnits } from './questions'

type OpenQuestionProps = {
  contestKey: string
  question: PollQuestion
  response?: PollResponse
  canPlay: boolean
  /** Whether the player has opened this question, and no other one since. */
  isSelected: boolean
  deadline?: number
  onOpen: () => void
  /** Asks the service for the question, which starts its clock. */
  onServe: () => void
  onAnswered: () => void
}

/**
 * Each question sends its own answer. So the player can answer the next one, whose clock is running,
 * without waiting for the response.
 */
export function OpenQuestion(props: OpenQuestionProps) {
  const { contestKey, question, response, canPlay, isSelected, deadline } = props
  const { onOpen, onServe, onAnswered } = props
  const { poll_question_v2_id: question_id, prompt, seconds_allowed } = question
  const answering = useAnswerQuestion(contestKey, question_id)
  const { mutate, isPending, variables, chosen = variables, error } = answering
  const card = useRef<View>(null)
  const { centerOn } = usePlayScroll()

  if (response) return <Answered prompt={prompt} response={response} />
  if (isSelected) {
    return (
      <VStack ref={card} gap="sm">
        <AnswerCard
          question={question}
          deadline={deadline}
          sent={chosen}
          isSending={isPending}
          onAnswer={answer => mutate({ question_id, ...answer }, { onSuccessAnywhere: onAnswered })}
        />
        <Failure error={error} variant="caption" />
      </VStack>
    )
  }
  const open = () => {
    tapFeedback()
    onOpen()
    // The answers are taller than the row was. Make them visible at once, because the clock is running.
    requestAnimationFrame(() => centerOn(card.current, true))
    // A question whose answer is already being sent needs no clock.
    if (!isPending) onServe()
  }
  return (
    <Card padding="xs">
      <ListRow
        title={prompt}
        subtitle={seconds_allowed && !isPending ? `${seconds_allowed}s once you start` : undefined}
        trailing={
          !isPending && (
            <Badge {...(canPlay ? { label: 'Answer', tone: 'primary' } : { label: 'Locked' })} />
          )
        }
        disabled={!canPlay}
        onPress={open}
        testID={`poll-question-${question_id}`}
      />
    </Card>
  )
}

type AnsweredProps = { prompt: string; response: PollResponse }

function Answered({ prompt, response: { units, timed_out } }: AnsweredProps) {
  const late = timed_out ? ' · after the buzzer, so it scores nothing' : ''
  return (
    <Card gap="xs">
      <Text variant="bodyMedium">{prompt}</Text>
      <Text variant="caption" color="textSecondary">
        {`Answered · staked ${formatUnits(units)} units${late}`}
      </Text>
    </Card>
  )
}
