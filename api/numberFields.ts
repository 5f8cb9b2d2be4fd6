import type * as Api from './index'
import type { NUMBERS, TEXTS } from './transport/numbers'

/** Fields that are numbers in all response types. A field that is a string in any of them doesn't count. */
type Numbers = Exclude<FieldsOfAnswers<number>, FieldsOfAnswers<string>>
type Listed = keyof typeof NUMBERS

type Changes = Record<
  `add ${Exclude<Numbers, Listed>}` | `remove ${Exclude<Listed, Numbers>}`,
  true
>

/**
 * Keeps the list in `transport/numbers.ts` in line with the response types: if they differ, the compiler
 * reports here which names to add or remove. Nothing imports this file. It is separate, because that list
 * can't import the types without an import cycle.
 */
export const nothingToChange: Changes = {}

type Functions = typeof Api &
  typeof Api.BetRouterApi &
  typeof Api.FlashApi &
  typeof Api.NotificationsV2Api

type FieldsOfAnswers<Kind> =
  | FieldsOf<Kind, Api.BalanceChange>
  | {
      [Name in keyof Functions]: Functions[Name] extends (
        ...values: never[]
      ) => Promise<infer Answer>
        ? FieldsOf<Kind, Answer>
        : never
    }[keyof Functions]

/** The names of the fields that hold values of the type `Kind`, directly or in an array or map. */
type FieldsOf<Kind, Value, Name = never> = Value extends Kind
  ? Name
  : Value extends readonly (infer Item)[]
    ? FieldsOf<Kind, Item, Name>
    : Value extends object
      ? {
          [Key in keyof Value]-?: Key extends keyof typeof TEXTS
            ? never
            : FieldsOf<Kind, Value[Key], string extends Key ? Name : Key>
        }[keyof Value]
      : never
