import type { IncomingMessage, ServerResponse } from 'node:http'
import { Refusal } from '@quorvex/service/world'
import type {
  FastifyBaseLogger,
  FastifyInstance,
  FastifySchemaCompiler,
  FastifyTypeProvider,
  RawServerDefault,
} from 'fastify'
import Type, { type StaticDecode, type TProperties, type TSchema } from 'typebox'
import { Compile, type Validator } from 'typebox/compile'
import { DecodeUnsafe } from 'typebox/value'

/**
 * What routes take from a caller, declared with the route:
 *
 *     const NEW_ENTRY = fields({ contest_id: Id, amount: Cents, note: Optional(Text(200)) })
 *     const PAGE = fields({ offset: Optional(Offset), limit: Optional(PageSize(50)) })
 *
 *     app.post('/v1/entries', { schema: { body: NEW_ENTRY } }, async request => {
 *       const player = signedIn(world, request)
 *       const { contest_id, amount, note } = request.body
 *       …
 *     })
 *     app.get('/v1/entries/:contest_id', { schema: { params: ONE, querystring: PAGE } }, …)
 *
 * `contest_id` is then a text, `amount` is whole cents, and a call that sent anything else was refused
 * by name before the route ran. Null and blank texts count as not sent, and what isn't declared never
 * reaches the route. Without a schema `request.body` is unknown.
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

type Notes = {
  /** Ends the sentence that refuses a wrong value. */
  says: string
  /** Blank texts are values too. */
  exact?: true
  [limit: string]: unknown
}

const LONGEST_TEXT = 2_000

/** Ids may come as texts or numbers; here they are texts. */
export const Id = Type.Codec(
  Type.Union([Type.String({ pattern: '\\S', maxLength: 200 }), Type.Number()], {
    says: 'must be an id',
  } satisfies Notes),
)
  .Decode(value => String(value).trim())
  .Encode(value => value)

/** Something that was written, without the blanks around it. */
export const Text = (longest = LONGEST_TEXT) =>
  Type.Codec(
    Type.String({
      pattern: '\\S',
      maxLength: longest,
      says: textOfAtMost(longest),
    } satisfies Notes),
  )
    .Decode(value => value.trim())
    .Encode(value => value)

/** As it was typed: blanks stay, and an empty text is one, which clears what stood there. */
export const ExactText = (longest = LONGEST_TEXT) =>
  Type.String({ maxLength: longest, says: textOfAtMost(longest), exact: true } satisfies Notes)

export const Password = Type.String({
  minLength: 1,
  maxLength: 200,
  says: 'must be 1 to 200 characters',
  exact: true,
} satisfies Notes)

const textOfAtMost = (longest: number) => `must be at most ${longest} characters`

/** A number, or a text that is one. */
export const Numeric = Type.Codec(
  Type.Union(
    [
      Type.Number(),
      Type.String({ pattern: '^\\s*-?(\\d+(\\.\\d*)?|\\.\\d+)\\s*$', maxLength: 30 }),
    ],
    { says: 'must be a number' } satisfies Notes,
  ),
)
  .Decode(Number)
  .Encode(value => value)

/** A whole number of things. */
export const Count = Type.Codec(Numeric)
  .Decode(value => Math.max(0, Math.floor(value)))
  .Encode(value => value)

/** How many items of a list to skip. */
export const Offset = Count

/** How many items a page may have: at least one, and never more than `most`. */
export const PageSize = (most: number) =>
  Type.Codec(Numeric)
    .Decode(value => Math.min(most, Math.max(1, Math.floor(value))))
    .Encode(value => value)

const MOST_DOLLARS = 1e9

/** Dollars as the app sends them, in whole cents here. */
export const Cents = Type.Codec(
  Type.Union(
    [
      Type.Number({ minimum: 0, maximum: MOST_DOLLARS }),
      Type.String({ pattern: '^\\s*(\\d{1,9}(\\.\\d*)?|\\.\\d+)\\s*$', maxLength: 30 }),
    ],
    { says: 'must be an amount of money' } satisfies Notes,
  ),
)
  .Decode(dollars => Math.round(Number(dollars) * 100))
  .Encode(cents => cents / 100)

/** A moment as the app writes it, in milliseconds here. */
export const Time = Type.Codec(
  Type.Refine(
    Type.String({ maxLength: 100, says: 'must be a time' } satisfies Notes),
    value => !Number.isNaN(Date.parse(value)),
  ),
)
  .Decode(value => Date.parse(value))
  .Encode(value => new Date(value).toISOString())

/** True or false. Queries write it out. */
export const Flag = Type.Codec(
  Type.Union([Type.Boolean(), Type.Enum(['true', 'false'])], {
    says: 'must be true or false',
  } satisfies Notes),
)
  .Decode(value => value === true || value === 'true')
  .Encode(value => value)

/** One of a few words. */
export const Word = <Words extends string[]>(...words: Words) =>
  Type.Enum<Words>(words, { says: `must be one of: ${words.join(', ')}` } satisfies Notes)

/** Whoever trades a lot asks for thousands of names, or cancels thousands of orders, in one call. */
export const List = <Item extends TSchema>(item: Item, longest = 10_000) =>
  Type.Array(item, {
    maxItems: longest,
    says: `must be a list of at most ${longest}`,
  } satisfies Notes)

/** A list in a query or an address travels as one text, joined with commas. */
export const JoinedIds = Type.Codec(
  Type.String({ maxLength: 20_000, says: 'must be a list, joined with commas' } satisfies Notes),
)
  .Decode(value => value.split(',').filter(Boolean))
  .Encode(value => value.join(','))

/** Anything at all: the rule that takes it looks at it. */
export const Anything = Type.Unknown({ says: 'is required', exact: true } satisfies Notes)

export const Optional = Type.Optional

/** The fields of a body, a query, an address, or of a record within them. */
export const fields = <Fields extends TProperties>(declared: Fields) =>
  Type.Object(declared, { says: 'must be an object' } satisfies Notes)

/** A record whose keys the caller chooses. */
export const Entries = <Value extends TSchema>(value: Value, most = 500) =>
  Type.Record(Type.String(), value, {
    maxProperties: most,
    says: `must be an object of at most ${most} entries`,
  } satisfies Notes)

/**
 * Reads what came by another way than a route's schema: a frame of the socket, say. Compiled when it
 * is first needed, because there are hundreds of them.
 */
export function readerOf<Schema extends TSchema>(schema: Schema) {
  let validator: Validator | undefined
  return (sent: unknown): StaticDecode<Schema> => {
    validator ??= Compile(schema)
    const value = declaredIn(schema, sent ?? {})
    if (!validator.Check(value)) {
      throw new Refusal(400, complaint(schema, validator.Errors(value)))
    }
    return DecodeUnsafe({}, schema, value) as StaticDecode<Schema>
  }
}

/** For the framework, which wants refusals handed back. */
export const readDeclared: FastifySchemaCompiler<TSchema> = ({ schema }) => {
  const read = readerOf(schema)
  return (sent: unknown) => {
    try {
      return { value: read(sent) }
    } catch (error) {
      return { error: error as Error }
    }
  }
}

/** What the walks below read of a schema. */
type Piece = Partial<Notes> & {
  properties?: Record<string, Piece>
  patternProperties?: Record<string, Piece>
  items?: Piece
}

/** A copy of what was sent, with the declared fields alone, and of those only what has a value. */
function declaredIn(piece: Piece, sent: unknown): unknown {
  if (typeof sent !== 'object' || sent === null) return sent
  if (Array.isArray(sent)) {
    const { items } = piece
    return items ? sent.map(item => declaredIn(items, item)) : sent
  }
  if (!piece.properties && !piece.patternProperties) return sent
  return Object.fromEntries(
    Object.entries(sent).flatMap(([key, value]) => {
      const field = fieldOf(piece, key)
      return field && hasValue(field, value) ? [[key, declaredIn(field, value)]] : []
    }),
  )
}

function fieldOf({ properties, patternProperties }: Piece, key: string): Piece | undefined {
  if (properties) return Object.hasOwn(properties, key) ? properties[key] : undefined
  // A key that the pattern doesn't know would go unchecked.
  return Object.entries(patternProperties ?? {}).find(([keys]) => new RegExp(keys).test(key))?.[1]
}

/** The app sends null for what it has not got, and forms and queries send blanks. */
function hasValue({ exact }: Piece, value: unknown): boolean {
  if (typeof value === 'string') return exact === true || value.trim() !== ''
  return value !== null && value !== undefined
}

/** Names the first field that is wrong, and what it must be, in words: players may have typed what stands there. */
function complaint(schema: Piece, [error]: ReturnType<Validator['Errors']>): string {
  if (error?.keyword === 'required') {
    return `${inWords(error.params.requiredProperties[0])} is required.`
  }
  let name = ''
  let piece: Piece | undefined = schema
  for (const step of error?.instancePath.split('/').slice(1) ?? []) {
    // A place in a list has no name of its own.
    if (!piece?.items) name = step
    piece = piece?.items ?? (piece && fieldOf(piece, step))
  }
  if (!name) return 'A JSON object is expected'
  return `${inWords(name)} ${piece?.says ?? 'is not what it must be'}.`
}

/** "entry_name" is what players call "Entry name". */
function inWords(field = ''): string {
  return (field.charAt(0).toUpperCase() + field.slice(1)).replaceAll('_', ' ')
}
