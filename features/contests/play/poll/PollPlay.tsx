/*
 * Splits a contest's questions into open ones, each a card that can be answered, and the rest,
 * shown as rows with a description and a badge. The selected card and the known deadlines are
 * state of this component and reach the cards as props, so opening one card deselects the one
 * before. A card asks for its question through onServe, and the answer to that request fills in
 * its deadline.
 */
import { useServeQuestion } from '@quorvex/exchange/engagements'
import { Badge, Card, EmptyState, ListRow, SectionHeader, usePressCover, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { Failure } from '../../Failure'
import type { PlayProps } from '../playProps'
import { OpenQuestion } from './OpenQuestion'
import { describeQuestion, questionBadge, responseTo } from './questions'
import { Summary } from './Summary'

/** Players answer trivia questions against the clock, or questions that only ask for an opinion. */
export function PollPlay({ detail: { engagement, detail }, canPlay }: PlayProps<'poll'>) {
  const { questions = [] } = detail
  /** The time at which each question's clock runs out, keyed by the question's id. */
  const [deadlines, setDeadlines] = useState<ReadonlyMap<string, number>>(new Map())
  // A question served without seconds gets no entry, so its card receives an undefined deadline.
  const serve = useServeQuestion(engagement.engagement_key, (questionId, seconds) => {
    if (seconds == null) return
    // The deadline is a point in time on the device's clock, not a remaining duration, so a later
    // render cannot restart it. With 20 seconds it lies 20,000 ms after the moment this callback
    // runs.
    const deadline = Date.now() + seconds * 1000
    // A new Map is needed because React skips the render when the state is the same object. The
    // updater form keeps deadlines of questions that were served in quick succession.
    setDeadlines(known => new Map(known).set(String(questionId), deadline))
  })
  const [selectedId, setSelectedId] = useState<string>()
  const openQuestions = questions.filter(({ status }) => status === 'open')
  // Questions that open, close or have been answered move the others. A press on an answer sends it at once.
  const { pressCover } = usePressCover(
    openQuestions
      .map(
        question => `${question.poll_question_v2_id} ${responseTo(question, detail) !== undefined}`,
      )
      .join(),
  )

  // This return has to stay below the hooks above, since React needs the same hooks in the same
  // order on each render.
  if (questions.length === 0) {
    return (
      <EmptyState
        icon="poll"
        title="No questions yet"
        description="The organizer hasn't published any questions."
      />
    )
  }

  // Drafts land here together with closed questions; describeQuestion and questionBadge tell them
  // apart.
  const otherQuestions = questions.filter(({ status }) => status !== 'open')
  return (
    <VStack gap="lg">
      <Summary detail={detail} playerId={engagement.my_entry?.player_id} />
      {openQuestions.length > 0 && (
        <VStack gap="sm">
          <SectionHeader title="Open now" />
          {openQuestions.map(question => {
            // The id becomes text once, because the deadlines map and selectedId both compare by
            // text.
            const id = String(question.poll_question_v2_id)
            return (
              <OpenQuestion
                key={id}
                contestKey={engagement.engagement_key}
                question={question}
                response={responseTo(question, detail)}
                canPlay={canPlay}
                isSelected={id === selectedId}
                deadline={deadlines.get(id)}
                onOpen={() => setSelectedId(id)}
                onServe={() => serve.mutate(question.poll_question_v2_id)}
                // By now the player may have opened another question, which stays open.
                onAnswered={() => setSelectedId(now => (now === id ? undefined : now))}
              />
            )
          })}
          {pressCover}
        </VStack>
      )}
      {otherQuestions.length > 0 && (
        <VStack gap="sm">
          <SectionHeader title={openQuestions.length > 0 ? 'Other questions' : 'Questions'} />
          <Card padding="xs">
            {otherQuestions.map(question => {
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
      <Failure error={serve.error} variant="caption" />
    </VStack>
  )
}
