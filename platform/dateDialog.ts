export type DateMode = 'date' | 'time' | 'datetime'

export type DateQuestion = {
  mode: DateMode
  /** What the dialog begins with. */
  value: Date
  minimumDate?: Date
  maximumDate?: Date
}

/** Asks by the system's own dialog. Nothing when the player changes their mind. */
export async function askDate({ mode, ...question }: DateQuestion): Promise<Date | undefined> {
  if (mode !== 'datetime') return ask(mode, question)
  // Android has a dialog for either, none for both.
  const day = await ask('date', question)
  return day && ask('time', { ...question, value: day })
}

async function ask(mode: 'date' | 'time', question: Omit<DateQuestion, 'mode'>) {
  // Few pages ask for a date: the others start without the dialog's native half.
  const { DateTimePickerAndroid } = await import('@react-native-community/datetimepicker')
  return new Promise<Date | undefined>(resolve => {
    DateTimePickerAndroid.open({
      ...question,
      mode,
      onValueChange: (_event, date) => resolve(date),
      onDismiss: () => resolve(undefined),
      onError: () => resolve(undefined),
    })
  })
}
