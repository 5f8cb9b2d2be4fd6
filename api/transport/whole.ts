import { ApiError } from './http'

/**
 * What a read can't do without. An answer that lacks it says nothing, neither "none" nor "no": the read has
 * failed. The check also gives the answer its type, so that nobody reads what wasn't looked at:
 *
 *   players.get('/v1/players/player/me').then(holds<{ player: CurrentPlayer }>('player'))
 *   payments.get('/v1/accounts/me').then(lists<{ accounts?: PaymentAccount[] }>('accounts'))
 *
 * Writes use it alike, on `post` and the others: what fails with a `PartialAnswerError` may be done.
 */

/** An answer came, without what was asked for. */
export class PartialAnswerError extends ApiError {
  override name = 'PartialAnswerError'

  constructor() {
    super('The answer isn’t whole')
  }
}

/** All of these fields. With none named, any record will do: it leaves out what there isn't. */
export function holds<Answer>(...fields: (keyof Answer & string)[]) {
  return (answer: unknown) => {
    const record = recordOf(answer)
    if (fields.some(field => record[field] === undefined)) throw new PartialAnswerError()
    return record as Answer
  }
}

/** One of these fields: services name the same record differently. */
export function holdsOne<Answer>(...fields: OptionalField<Answer>[]) {
  return (answer: unknown) => {
    const record = recordOf(answer)
    if (fields.every(field => record[field] === undefined)) throw new PartialAnswerError()
    return record as Answer
  }
}

/**
 * At least one of these lists. Services write null for an empty one, and of several they may leave out
 * those that are empty: so each of them stays optional.
 */
export function lists<Answer>(...fields: OptionalField<Answer>[]) {
  return (answer: unknown) => {
    const record = recordOf(answer)
    if (!fields.some(field => field in record)) throw new PartialAnswerError()
    return record as Answer
  }
}

/** For the few answers that may be nothing at all. */
export function mayHold<Answer>() {
  return (answer: unknown) => (answer ?? {}) as Partial<Answer>
}

type OptionalField<Answer> = {
  [Field in keyof Answer & string]: undefined extends Answer[Field] ? Field : never
}[keyof Answer & string]

function recordOf(answer: unknown): Record<string, unknown> {
  if (typeof answer !== 'object' || answer === null) throw new PartialAnswerError()
  return answer as Record<string, unknown>
}
