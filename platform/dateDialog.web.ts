import type { DateMode, DateQuestion } from './dateDialog'

export type { DateMode }

const TYPES: Record<DateMode, string> = { date: 'date', time: 'time', datetime: 'datetime-local' }

/**
 * Shows the browser's date picker. Browsers only open it for an input field, so this adds an invisible one
 * below the pressed control.
 */
export function askDate(question: DateQuestion): Promise<Date | undefined> {
  const { mode, value, minimumDate, maximumDate } = question
  const pressed = document.activeElement
  const { left = 0, bottom = 0 } = pressed?.getBoundingClientRect() ?? {}
  const field = document.createElement('input')
  field.type = TYPES[mode]
  field.value = formatForField(mode, value)
  if (minimumDate) field.min = formatForField(mode, minimumDate)
  if (maximumDate) field.max = formatForField(mode, maximumDate)
  field.style.cssText = `position:fixed;left:${left}px;top:${bottom}px;width:1px;height:1px;opacity:0`
  // While a modal dialog is open, a field outside of it can't be used.
  const container = pressed?.closest('dialog') ?? document.body
  container.append(field)

  return new Promise(resolve => {
    const finish = (date?: Date) => {
      // Removing the field blurs it, which would call `finish` again.
      field.onblur = null
      field.remove()
      resolve(date)
    }
    field.onchange = () => finish(parseField(mode, field.value, value))
    field.onblur = () => finish()
    field.focus()
    field.showPicker()
  })
}

/** Formats a date as the value of the input field, in local time. */
function formatForField(mode: DateMode, date: Date): string {
  const local = new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString()
  if (mode === 'date') return local.slice(0, 10)
  return mode === 'time' ? local.slice(11, 16) : local.slice(0, 16)
}

function parseField(mode: DateMode, text: string, initial: Date): Date | undefined {
  if (!text) return undefined
  const [day, time] = formatForField('datetime', initial).split('T')
  if (mode === 'datetime') return new Date(text)
  return new Date(mode === 'date' ? `${text}T${time}` : `${day}T${text}`)
}
