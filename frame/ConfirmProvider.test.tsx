/*
 * Tests how an open question ends: by an answer, by the unmounting of its button, or by a
 * sign-out. A small button asks through `useConfirm` and hands the answer to a callback, while the
 * last test asks through `askPlayer`. Presses and rerenders that settle a question run in an async
 * `act`, so that the awaiting code has received the answer before it is checked.
 */
import { ThemeProvider, toast } from '@quorvex/ui'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Dimensions, Text, useWindowDimensions } from 'react-native'
import { askPlayer } from './askPlayer'
import { ConfirmProvider, useConfirm } from './ConfirmProvider'
import { ApiContext, NOT_STARTED } from './session'

jest.useFakeTimers()

type LeaveButtonProps = { onAnswer: (isSure?: boolean) => void }

function LeaveButton({ onAnswer }: LeaveButtonProps) {
  const confirm = useConfirm()
  const ask = async () => onAnswer(await confirm({ title: 'Leave this group?' }))
  return <Text onPress={() => void ask()}>Leave</Text>
}

/** Is remounted when the phone is rotated. */
function MovingLeaveButton(props: LeaveButtonProps) {
  // A new width gives a new key, which makes React unmount the old button and mount another.
  return <LeaveButton key={useWindowDimensions().width} {...props} />
}

test('a question closes with a message when the component that asked it unmounts', async () => {
  const tell = jest.spyOn(toast, 'info')
  const answers: (boolean | undefined)[] = []
  const page = (hasGroup: boolean) => (
    <ThemeProvider>
      <ConfirmProvider>
        {hasGroup && <LeaveButton onAnswer={isSure => answers.push(isSure)} />}
      </ConfirmProvider>
    </ThemeProvider>
  )
  const { rerender } = render(page(true))
  fireEvent.press(screen.getByText('Leave'))
  await act(async () => fireEvent.press(screen.getByText('Confirm')))
  fireEvent.press(screen.getByText('Leave'))
  // The second question is still open here, so only the first has an answer.
  expect(answers).toEqual([true])
  expect(tell).not.toHaveBeenCalled()

  // Removes the button but keeps the provider, so the question is closed by the cleanup in
  // `useConfirm`.
  await act(async () => rerender(page(false)))
  expect(answers).toEqual([true, undefined])
  expect(tell).toHaveBeenCalledTimes(1)
})

test('a question stays open when a rotation of the phone remounts its button', async () => {
  const tell = jest.spyOn(toast, 'info').mockClear()
  const answers: (boolean | undefined)[] = []
  render(
    <ThemeProvider>
      <ConfirmProvider>
        <MovingLeaveButton onAnswer={isSure => answers.push(isSure)} />
      </ConfirmProvider>
    </ThemeProvider>,
  )
  fireEvent.press(screen.getByText('Leave'))
  const { width, height, ...rest } = Dimensions.get('window')
  // Swapping the sides changes the window width at once, while the provider still holds the width
  // of its last render. When the old button's cleanup runs, the two differ, so the question is
  // left open.
  await act(async () => Dimensions.set({ window: { width: height, height: width, ...rest } }))
  await act(async () => fireEvent.press(screen.getByText('Confirm')))
  expect(answers).toEqual([true])
  expect(tell).not.toHaveBeenCalled()
})

test('a question closes without an answer when its player signs out', async () => {
  const page = (playerId?: string) => (
    <ThemeProvider>
      <ApiContext value={{ ...NOT_STARTED, playerId }}>
        <ConfirmProvider>{null}</ConfirmProvider>
      </ApiContext>
    </ThemeProvider>
  )
  const { rerender } = render(page('7'))
  const onAnswer = jest.fn()
  // `void` keeps the pending promise out of what `act` awaits. Returning it would block the test,
  // as the answer comes only after the sign-out below.
  await act(async () => void askPlayer({ title: 'Send this one too?' }).then(onAnswer))
  expect(onAnswer).not.toHaveBeenCalled()
  // Rendering without a player runs the cleanup of the provider's effect, which answers with
  // undefined.
  await act(async () => rerender(page()))
  expect(onAnswer).toHaveBeenCalledWith(undefined)
})
