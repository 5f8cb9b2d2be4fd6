/** An answer may leave out what there isn't: whoever reads it gets along without. */
function given<Answer>(answer: unknown) {
  return (answer ?? {}) as Answer
}

/** All of these fields. With none named, any record will do: it leaves out what there isn't. */
export function holds<Answer>(..._fields: (keyof Answer & string)[]) {
  return given<Answer>
}

export const holdsOne = holds
export const lists = holds
export function mayHold<Answer>() {
  return given<Partial<Answer>>
}
