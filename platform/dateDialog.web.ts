import type { DateMode, DateQuestion } from './dateDialog'

export type { DateMode }

const TYPES: Record<DateMode, string> = { date: 'date', time: 'time', datetime: 'datetime-local' }

/** Browsers show their dialog for a field only, so one lies unseen where the player pressed. */
export function askDate(question: DateQuestion): Promise<Date | undefined> {
  const { mode, value, minimumDate, maximumDate } = question
  const pressed = document.activeElement
  const { left = 0, bottom = 0 } = pressed?.getBoundingClientRect() ?? {}
  const field = document.createElement('input')
  field.type = TYPES[mode]
  field.value = fieldText(mode, value)
  if (minimumDate) field.min = fieldText(mode, minimumDate)
  if (maximumDate) field.max = fieldText(mode, maximumDate)
  field.style.cssText = `position:fixed;left:${left}px;top:${bottom}px;width:1px;height:1px;opacity:0`
  // Within a dialog nothing outside of it can be reached.
  const place = pressed?.closest('dialog') ?? document.body
  place.append(field)

  return new Promise(resolve => {
    const finish = (date?: Date) => {
      // It loses the focus as it goes.
      field.onblur = null
      field.remove()
      resolve(date)
    }
    field.onchange = () => finish(dateIn(mode, field.value, value))
    field.onblur = () => finish()
    field.focus()
    field.showPicker()
  })
}

/** As the field writes it: in the player's own time. */
function fieldText(mode: DateMode, date: Date): string {
  const local = new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString()
  if (mode === 'date') return local.slice(0, 10)
  return mode === 'time' ? local.slice(11, 16) : local.slice(0, 16)
}

function dateIn(mode: DateMode, text: string, before: Date): Date | undefined {
  if (!text) return undefined
  const [day, time] = fieldText('datetime', before).split('T')
  if (mode === 'datetime') return new Date(text)
  return new Date(mode === 'date' ? `${text}T${time}` : `${day}T${text}`)
}
