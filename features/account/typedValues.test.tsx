/*
 * Tests what the two kinds of editable field do with text around a save. `EditableRow` keeps the
 * typed text until it is told that the save succeeded, and `SettingControl` gives way to a value
 * that arrives from elsewhere.
 */
import { ThemeProvider } from '@quorvex/ui'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { EditableRow } from './EditableRow'
import { SettingControl } from './SettingControl'

test('what was typed stays in its field until the service has it', () => {
  const save = jest.fn()
  const row = <EditableRow label="First name" value="Ana" saving={false} onSave={save} />
  render(row, { wrapper: ThemeProvider })
  fireEvent.press(screen.getByText('Edit'))
  fireEvent.changeText(screen.getByDisplayValue('Ana'), 'Anna')
  fireEvent.press(screen.getByText('Save'))
  expect(screen.getByDisplayValue('Anna')).toBeOnTheScreen()

  // `EditableRow` passes two arguments: the typed text and a callback that reports the save as
  // done.
  const [typed, onSaved] = save.mock.lastCall
  expect(typed).toBe('Anna')
  // The callback updates state outside of an event, so it needs `act`. The field closes although
  // the `value` prop is still "Ana".
  act(onSaved)
  expect(screen.queryByDisplayValue('Anna')).toBeNull()
})

test('a number that was chosen elsewhere shows, and leaving its field writes nothing', () => {
  const save = jest.fn()
  const control = (value: string) => (
    <SettingControl
      row={{
        setting_id: '1',
        name: 'unit_size',
        label: 'Unit size',
        group: 'trading',
        optionType: 'number',
        options: [],
        value,
        isDefault: false,
      }}
      onSave={save}
    />
  )
  render(control('10'), { wrapper: ThemeProvider })
  screen.rerender(control('25'))
  // Blur triggers a save attempt, which stops because the text equals the row's value.
  fireEvent(screen.getByDisplayValue('25'), 'blur')
  expect(save).not.toHaveBeenCalled()

  fireEvent.changeText(screen.getByDisplayValue('25'), '30')
  fireEvent(screen.getByDisplayValue('30'), 'blur')
  expect(save).toHaveBeenCalledWith('30')
})
