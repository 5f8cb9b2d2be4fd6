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
 * A Fastify app whose routes declare their input with the schemas below:
 *
 *     const NEW_ENTRY = fields({ contest_id: Id, amount: Cents, note: Optional(Text(200)) })
 *     const PAGE = fields({ offset: Optional(Offset), limit: Optional(PageSize(50)) })
 *
 *     app.post('/v1/entries', { schema: { body: NEW_ENTRY } }, async request => {
 *       const player = requirePlayer(world, request)
 *       const { contest_id, amount, note } = request.body
 *       …
 *     })
 *     app.get('/v1/entries/:contest_id', { schema: { params: ONE, querystring: PAGE } }, …)
 *
 * In the route, `contest_id` is a string and `amount` an integer in cents. Invalid input is refused before
 * the route runs, with a message that names the field. Null and blank strings count as missing, and
 * undeclared fields are removed. Without a schema, the type of `request.body` is unknown.
 */
export type Routes = FastifyInstance<
  RawServerDefault,
  IncomingMessage,
  ServerResponse,
  FastifyBaseLogger,
  SchemaTypes
>

interface SchemaTypes extends FastifyTypeProvider {
  validator: this['schema'] extends TSchema ? StaticDecode<this['schema']> : unknown
  serializer: unknown
}

type SchemaOptions = {
  /** The end of the error message, after the field's name: "must be a number". */
  errorText: string
  /** Accepts blank strings, which otherwise count as missing. */
  allowsBlank?: true
  [limit: string]: unknown
}

const MAX_TEXT_LENGTH = 2_000

/** Accepts a string or a number. Routes get a string. */
export const Id = Type.Codec(
  Type.Union([Type.String({ pattern: '\\S', maxLength: 200 }), Type.Number()], {
    errorText: 'must be an id',
  } satisfies SchemaOptions),
)
  .Decode(value => String(value).trim())
  .Encode(value => value)

/** A string that isn't blank. Routes get it trimmed. */
export const Text = (maxLength = MAX_TEXT_LENGTH) =>
  Type.Codec(
    Type.String({
      pattern: '\\S',
      maxLength,
      errorText: lengthError(maxLength),
    } satisfies SchemaOptions),
  )
    .Decode(value => value.trim())
    .Encode(value => value)

/** A string exactly as the player typed it. It may be empty, for example to clear a text. */
export const ExactText = (maxLength = MAX_TEXT_LENGTH) =>
  Type.String({
    maxLength,
    errorText: lengthError(maxLength),
    allowsBlank: true,
  } satisfies SchemaOptions)

export const Password = Type.String({
  minLength: 1,
  maxLength: 200,
  errorText: 'must be 1 to 200 characters',
  allowsBlank: true,
} satisfies SchemaOptions)

const lengthError = (maxLength: number) => `must be at most ${maxLength} characters`

/** Accepts a number, or a string that contains one. Routes get a number. */
export const Numeric = Type.Codec(
  Type.Union(
    [
      Type.Number(),
      Type.String({ pattern: '^\\s*-?(\\d+(\\.\\d*)?|\\.\\d+)\\s*$', maxLength: 30 }),
    ],
    { errorText: 'must be a number' } satisfies SchemaOptions,
  ),
)
  .Decode(Number)
  .Encode(value => value)

/** Like `Numeric`, but routes get a whole number that is at least 0. */
export const Count = Type.Codec(Numeric)
  .Decode(value => Math.max(0, Math.floor(value)))
  .Encode(value => value)

/** The number of items to skip in a list. */
export const Offset = Count

/** The number of items on a page. Routes get at least 1 and at most `max`. */
export const PageSize = (max: number) =>
  Type.Codec(Numeric)
    .Decode(value => Math.min(max, Math.max(1, Math.floor(value))))
    .Encode(value => value)

const MAX_DOLLARS = 1e9

/** Accepts dollars, as the app sends them. Routes get whole cents. */
export const Cents = Type.Codec(
  Type.Union(
    [
      Type.Number({ minimum: 0, maximum: MAX_DOLLARS }),
      Type.String({ pattern: '^\\s*(\\d{1,9}(\\.\\d*)?|\\.\\d+)\\s*$', maxLength: 30 }),
    ],
    { errorText: 'must be an amount of money' } satisfies SchemaOptions,
  ),
)
  .Decode(dollars => Math.round(Number(dollars) * 100))
  .Encode(cents => cents / 100)

/** Accepts a date and time as text. Routes get milliseconds since 1970. */
export const Time = Type.Codec(
  Type.Refine(
    Type.String({ maxLength: 100, errorText: 'must be a time' } satisfies SchemaOptions),
    value => !Number.isNaN(Date.parse(value)),
  ),
)
  .Decode(value => Date.parse(value))
  .Encode(value => new Date(value).toISOString())

/** Accepts a boolean, or "true" and "false" as query strings contain them. */
export const Flag = Type.Codec(
  Type.Union([Type.Boolean(), Type.Enum(['true', 'false'])], {
    errorText: 'must be true or false',
  } satisfies SchemaOptions),
)
  .Decode(value => value === true || value === 'true')
  .Encode(value => value)

/** One of the given strings. */
export const OneOf = <Words extends string[]>(...words: Words) =>
  Type.Enum<Words>(words, {
    errorText: `must be one of: ${words.join(', ')}`,
  } satisfies SchemaOptions)

/**
 * The default limit is high, because active players look up thousands of names, or cancel
 * thousands of orders, in one request.
 */
export const List = <Item extends TSchema>(item: Item, maxItems = 10_000) =>
  Type.Array(item, {
    maxItems,
    errorText: `must be a list of at most ${maxItems}`,
  } satisfies SchemaOptions)

/** Accepts ids joined with commas, as URLs contain lists. Routes get an array. */
export const JoinedIds = Type.Codec(
  Type.String({
    maxLength: 20_000,
    errorText: 'must be a list, joined with commas',
  } satisfies SchemaOptions),
)
  .Decode(value => value.split(',').filter(Boolean))
  .Encode(value => value.join(','))

/** Any value. The code that uses it has to validate it. */
export const Anything = Type.Unknown({
  errorText: 'is required',
  allowsBlank: true,
} satisfies SchemaOptions)

export const Optional = Type.Optional

/** An object with these fields: a body, a query string, URL parameters, or an object within them. */
export const fields = <Fields extends TProperties>(declared: Fields) =>
  Type.Object(declared, { errorText: 'must be an object' } satisfies SchemaOptions)

/** An object whose keys the client chooses. */
export const RecordOf = <Value extends TSchema>(value: Value, maxEntries = 500) =>
  Type.Record(Type.String(), value, {
    maxProperties: maxEntries,
    errorText: `must be an object of at most ${maxEntries} entries`,
  } satisfies SchemaOptions)

/**
 * Returns a function that validates and decodes input which no route schema covers, such as socket frames.
 * There are hundreds of schemas, so each is compiled only when it is first used.
 */
export function validatorFor<Schema extends TSchema>(schema: Schema) {
  let validator: Validator | undefined
  return (sent: unknown): StaticDecode<Schema> => {
    validator ??= Compile(schema)
    const value = pickDeclared(schema, sent ?? {})
    if (!validator.Check(value)) {
      throw new Refusal(400, errorMessage(schema, validator.Errors(value)))
    }
    return DecodeUnsafe({}, schema, value) as StaticDecode<Schema>
  }
}

/** Connects the schemas to Fastify, which expects a validator to return errors instead of throwing them. */
export const compileValidator: FastifySchemaCompiler<TSchema> = ({ schema }) => {
  const read = validatorFor(schema)
  return (sent: unknown) => {
    try {
      return { value: read(sent) }
    } catch (error) {
      return { error: error as Error }
    }
  }
}

/** The parts of a schema that the functions below read. */
type SchemaNode = Partial<SchemaOptions> & {
  properties?: Record<string, SchemaNode>
  patternProperties?: Record<string, SchemaNode>
  items?: SchemaNode
}

/** Copies the input without undeclared fields and without fields that have no value. */
function pickDeclared(node: SchemaNode, sent: unknown): unknown {
  if (typeof sent !== 'object' || sent === null) return sent
  if (Array.isArray(sent)) {
    const { items } = node
    return items ? sent.map(item => pickDeclared(items, item)) : sent
  }
  if (!node.properties && !node.patternProperties) return sent
  return Object.fromEntries(
    Object.entries(sent).flatMap(([key, value]) => {
      const field = fieldOf(node, key)
      return field && hasValue(field, value) ? [[key, pickDeclared(field, value)]] : []
    }),
  )
}

function fieldOf(
  { properties, patternProperties }: SchemaNode,
  key: string,
): SchemaNode | undefined {
  if (properties) return Object.hasOwn(properties, key) ? properties[key] : undefined
  // Drop keys that the pattern doesn't match, because the validator wouldn't check their values.
  return Object.entries(patternProperties ?? {}).find(([keys]) => new RegExp(keys).test(key))?.[1]
}

/** The app sends null for missing values, and forms and query strings contain blank strings. */
function hasValue({ allowsBlank }: SchemaNode, value: unknown): boolean {
  if (typeof value === 'string') return allowsBlank === true || value.trim() !== ''
  return value !== null && value !== undefined
}

/** Describes the first error in plain words, because players may see the message for something they typed. */
function errorMessage(schema: SchemaNode, [error]: ReturnType<Validator['Errors']>): string {
  if (error?.keyword === 'required') {
    return `${fieldLabel(error.params.requiredProperties[0])} is required.`
  }
  let name = ''
  let node: SchemaNode | undefined = schema
  for (const step of error?.instancePath.split('/').slice(1) ?? []) {
    // An index in a list isn't a field name, so keep the name of the list.
    if (!node?.items) name = step
    node = node?.items ?? (node && fieldOf(node, step))
  }
  if (!name) return 'A JSON object is expected'
  return `${fieldLabel(name)} ${node?.errorText ?? 'is not what it must be'}.`
}

/** Turns "entry_name" into "Entry name", as the app labels it. */
function fieldLabel(field = ''): string {
  return (field.charAt(0).toUpperCase() + field.slice(1)).replaceAll('_', ' ')
}
