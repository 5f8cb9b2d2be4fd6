import type { PollAnswer, PollQuestion } from '@quorvex/api'
import {
  Badge,
  Button,
  Card,
  Field,
  Fieldset,
  HStack,
  ListRow,
  Text,
  useTheme,
  useTimeLeft,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { View } from 'react-native'

const TENTH_MS = 100

/** From here on, the remaining time is shown in red. */
const LOW_TIME_TENTHS = 30

type AnswerCardProps = {
  question: PollQuestion
  /** Set once the player has opened the question, if it has a time limit. */
  deadline?: number
  /** The player's latest answer. It is being sent or was refused. */
  sent?: PollAnswer
  isSending: boolean
  onAnswer: (answer: Omit<PollAnswer, 'question_id'>) => void
}

/** The question that the player has opened. */
export function AnswerCard({ question, deadline, sent, isSending, onAnswer }: AnswerCardProps) {
  const { prompt, detail, question_type, options = [] } = question
  const { theme } = useTheme()
  return (
    <Card gap="md">
      <HStack gap="md" align="flex-start">
        <Text variant="h3" style={{ flex: 1 }}>
          {prompt}
        </Text>
        {/* Invisible instead of removed while the answer is being sent, so that the prompt doesn't re-wrap. */}
        <View style={{ opacity: isSending ? 0 : 1 }}>
          {deadline !== undefined && <TimeLeft deadline={deadline} />}
        </View>
      </HStack>
      {detail && <Text color="textSecondary">{detail}</Text>}
      {question_type === 'select' ? (
        <VStack gap="sm">
          {options.map(({ poll_question_option_id, label }) => {
            const isSent = isSending && sent?.poll_question_option_id === poll_question_option_id
            return (
              <ListRow
                key={poll_question_option_id}
                title={label}
                selected={isSent}
                disabled={isSending}
                style={!isSent && { borderColor: theme.colors.border }}
                onPress={() => onAnswer({ poll_question_option_id })}
                testID={`poll-option-${poll_question_option_id}`}
              />
            )
          })}
        </VStack>
      ) : (
        <TypedAnswer question={question} sent={sent} isSending={isSending} onAnswer={onAnswer} />
      )}
      {deadline !== undefined && !isSending && <TimeIsUp deadline={deadline} />}
    </Card>
  )
}

function TypedAnswer({
  question: { input_type, prompt },
  sent,
  isSending,
  onAnswer,
}: Omit<AnswerCardProps, 'deadline'>) {
  const [text, setText] = useState(() => String(sent?.input_value ?? ''))
  const isNumber = input_type === 'number'
  const canSend = text.trim() !== '' && !isSending
  const submit = () => canSend && onAnswer({ input_value: text })
  return (
    <VStack gap="md">
      <Fieldset isSending={isSending}>
        <Field
          aria-label={prompt}
          variant={isNumber ? 'number' : 'text'}
          value={text}
          onChangeText={setText}
          placeholder={isNumber ? 'Your number' : 'Your answer'}
          hint={isNumber ? "Closest answer wins — you don't have to be exact." : undefined}
          onSubmitEditing={submit}
          testID="poll-input"
        />
      </Fieldset>
      <Button
        title="Submit"
        fullWidth
        disabled={!canSend}
        loading={isSending}
        onPress={submit}
        testID="poll-submit"
      />
    </VStack>
  )
}

/** A component of its own, so that the card doesn't re-render ten times a second. */
function TimeLeft({ deadline }: { deadline: number }) {
  const tenths = useTimeLeft(deadline, TENTH_MS)
  return (
    <Badge
      label={`${(tenths / 10).toFixed(1)}s`}
      tone={tenths <= LOW_TIME_TENTHS ? 'negative' : 'primary'}
      // Keeps the width when the time loses a digit, so that the prompt beside it doesn't wrap differently.
      style={{ minWidth: 48, justifyContent: 'center' }}
    />
  )
}

function TimeIsUp({ deadline }: { deadline: number }) {
  if (useTimeLeft(deadline, TENTH_MS) > 0) return null
  return <Text color="negative">Time's up — you can still answer, but it won't score.</Text>
}
