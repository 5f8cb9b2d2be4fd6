/*
 * Tests both forms of a setting: the number field and the option chips. The number test is one
 * continuous story, in which each step starts from the text and saved value that the previous one
 * left behind. New props stand for answers from the service, and `save` records what would be sent
 * to it.
 */
import type { SettingRow } from '@quorvex/frame/player'
import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { SettingControl } from './SettingControl'

// Covers the three ways in which a draft ends: replaced by a newer value, saved on blur, or saved
// on unmount.
test('a number field shows changes from elsewhere, and saves only what the player has typed', () => {
  const save = jest.fn()
  // Builds the control again with another value. Passing it to `rerender` updates the mounted
  // field, so its typed text survives.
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
  // The field shows "25" although nobody typed it. Leaving it must not send that value back.
  fireEvent(screen.getByDisplayValue('25'), 'blur')
  expect(save).not.toHaveBeenCalled()

  fireEvent.changeText(screen.getByDisplayValue('25'), '30')
  fireEvent(screen.getByDisplayValue('30'), 'blur')
  expect(save).toHaveBeenCalledWith('30')
  // The row still has the value "25" here, because no answer has been rendered since "30" was
  // saved. The field keeps showing the typed text.
  fireEvent.changeText(screen.getByDisplayValue('30'), '1,000')
  fireEvent(screen.getByDisplayValue('1,000'), 'blur')
  expect(save).toHaveBeenLastCalledWith('1000')

  // The response to the last save arrives while the player types the next number.
  fireEvent.changeText(screen.getByDisplayValue('1,000'), '12')
  // "12" has to stay in the field. If "1000" replaced it, the next digit would be added to the
  // wrong number.
  screen.rerender(control('1000'))
  fireEvent.changeText(screen.getByDisplayValue('12'), '125')
  fireEvent(screen.getByDisplayValue('125'), 'blur')
  expect(save).toHaveBeenLastCalledWith('125')

  // Going back unmounts the field without an `onBlur`.
  fireEvent.changeText(screen.getByDisplayValue('125'), '40')
  // The typed "40" has not been saved yet, so the cleanup of the field's effect has to do it.
  screen.unmount()
  expect(save).toHaveBeenLastCalledWith('40')
})

// The chips show formatted labels such as "5%", while `save` must receive the stored form, "0.05".
test('pressing an option saves the service’s value for it, unless it is already selected', () => {
  const save = jest.fn()
  const row: SettingRow = {
    setting_id: '2',
    name: 'collar_pct',
    label: 'Collar',
    group: 'trading',
    optionType: 'select',
    options: ['0', '0.02', '0.05'],
    value: '0.02',
    isDefault: true,
  }
  render(<SettingControl row={row} onSave={save} />, { wrapper: ThemeProvider })
  // "2%" is the label of "0.02", the current value, so pressing it must not cause a write.
  fireEvent.press(screen.getByText('2%'))
  expect(save).not.toHaveBeenCalled()
  fireEvent.press(screen.getByText('5%'))
  expect(save).toHaveBeenCalledWith('0.05')
})
