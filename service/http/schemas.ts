import type { IncomingMessage, ServerResponse } from 'node:http'
import { Refusal } from '@quorvex/service/world'
import type {
  FastifyBaseLogger,
  FastifyInstance,
  FastifySchemaCompiler,
  FastifyTypeProvider,
  RawServerDefault,
} from 'fastify'
import Type, { type StaticDecode, type TSchema } from 'typebox'
import { Compile, type Validator } from 'typebox/compile'

/**
 * What routes take from a caller, declared with the route:
 *
 *     app.post('/orders/cancel', { schema: { body: body({ order_id: Id }) } }, ({ body }) => …)
 *
 * `body.order_id` is then a text, whatever else was sent was refused by name before the route ran,
 * and amounts of money are whole cents.
 */
export type Routes = FastifyInstance<
  RawServerDefault,
  IncomingMessage,
  ServerResponse,
  FastifyBaseLogger,
  Declared
>

interface Declared extends FastifyTypeProvider {
  validator: this['schema'] extends TSchema ? StaticDecode<this['schema']> : unknown
  serializer: unknown
}

type Says = { says: string }

const LONGEST_TEXT = 2_000

/** Ids may come as texts or numbers; here they are texts. */
export const Id = Type.Codec(
  Type.Union([Type.String({ pattern: '\\S', maxLength: 200 }), Type.Number()], {
    says: 'must be an id',
  } satisfies Says),
)
  .Decode(value => String(value).trim())
  .Encode(value => value)

/** Something that was written: without it, or with blanks alone, the call is refused. */
export const Text = (longest = LONGEST_TEXT) =>
  Type.Codec(
    Type.String({
      pattern: '\\S',
      maxLength: longest,
      says: `must be a text of at most ${longest} characters`,
    }),
  )
    .Decode(value => value.trim())
    .Encode(value => value)

/** As it was typed, blanks included: a password, or a text that may be empty. */
export const ExactText = (longest = LONGEST_TEXT) =>
  Type.String({ maxLength: longest, says: `must be a text of at most ${longest} characters` })

/** A number, or a text that is one. */
export const Numeric = Type.Codec(
  Type.Union(
    [Type.Number(), Type.String({ pattern: '^\\s*-?(\\d+\\.?\\d*|\\.\\d+)\\s*$', maxLength: 30 })],
    { says: 'must be a number' } satisfies Says,
  ),
)
  .Decode(Number)
  .Encode(value => value)

const MOST_DOLLARS = 1e9

/** Dollars as the app sends them, in whole cents here. */
export const Cents = Type.Codec(
  Type.Union(
    [
      Type.Number({ minimum: 0, maximum: MOST_DOLLARS }),
      Type.String({ pattern: '^\\s*\\d{1,9}(\\.\\d*)?\\s*$', maxLength: 30 }),
    ],
    { says: 'must be an amount of money' } satisfies Says,
  ),
)
  .Decode(dollars => Math.round(Number(dollars) * 100))
  .Encode(cents => cents / 100)

export const Flag = Type.Boolean({ says: 'must be true or false' })

/** One of a few words. */
export const Word = <Words extends string[]>(...words: Words) =>
  Type.Enum<Words>(words, { says: `must be one of: ${words.join(', ')}` })

export const List = <Item extends TSchema>(item: Item, longest = 1_000) =>
  Type.Array(item, { maxItems: longest, says: `must be a list of at most ${longest}` })

/** A list in a query travels as one text, joined with commas. */
export const JoinedIds = Type.Codec(Type.String({ maxLength: 20_000, says: 'must be a list' }))
  .Decode(value => value.split(',').filter(Boolean))
  .Encode(value => value.join(','))

/** Anything at all: the rule that takes it looks at it. */
export const Anything = Type.Unknown()

export const Optional = Type.Optional

/** The fields of a body, a query or an address. What else was sent is ignored. */
export const fields = Type.Object

/** Compiled when the route is first called: there are hundreds of them. */
export const readDeclared: FastifySchemaCompiler<TSchema> = ({ schema }) => {
  let validator: Validator | undefined
  return (sent: unknown) => {
    validator ??= Compile(schema)
    const value = withoutNulls(sent ?? {})
    if (validator.Check(value)) return { value: validator.Decode(value) }
    return { error: new Refusal(400, complaint(schema, validator.Errors(value))) }
  }
}

/** The app sends null for what it has not got. */
function withoutNulls(sent: unknown): unknown {
  if (typeof sent !== 'object' || sent === null || Array.isArray(sent)) return sent
  return Object.fromEntries(Object.entries(sent).filter(([, value]) => value !== null))
}

/** Names the first field that is wrong, and what it must be. */
function complaint(schema: TSchema, errors: ReturnType<Validator['Errors']>): string {
  const [error] = errors
  if (error?.keyword === 'required') {
    return `"${error.params.requiredProperties[0]}" is required`
  }
  const key = error?.instancePath.split('/')[1]
  if (!key) return 'A JSON object is expected'
  const { properties = {} } = schema as { properties?: Record<string, Partial<Says>> }
  return `"${key}" ${properties[key]?.says ?? 'is not what it must be'}`
}
