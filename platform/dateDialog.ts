export type DateMode = 'date' | 'time' | 'datetime'

export type DateQuestion = {
  mode: DateMode
  /** The date that is selected at first. */
  value: Date
  minimumDate?: Date
  maximumDate?: Date
}

/** Shows the system's date dialog. Returns undefined if the player cancels it. */
export async function askDate({ mode, ...question }: DateQuestion): Promise<Date | undefined> {
  if (mode !== 'datetime') return ask(mode, question)
  // Android has one dialog for dates and one for times, but none for both.
  const day = await ask('date', question)
  return day && ask('time', { ...question, value: day })
}

async function ask(mode: 'date' | 'time', question: Omit<DateQuestion, 'mode'>) {
  // Imported only when needed: few pages ask for a date, and loading the native module takes time.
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
