import type * as Api from './index'
import type { NUMBERS, TEXTS } from './transport/numbers'

/** A field that is a text anywhere is none. */
type Numbers = Exclude<FieldsOfAnswers<number>, FieldsOfAnswers<string>>
type Listed = keyof typeof NUMBERS

type Changes = Record<
  `add ${Exclude<Numbers, Listed>}` | `remove ${Exclude<Listed, Numbers>}`,
  true
>

/**
 * Holds the list of numbers to the types of the answers: what to change in it, the compiler names here. Nobody
 * imports this file, for the list lies below all that has those types.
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

/** The names of the fields that hold values of a kind: as they are, or in a list or table of them. */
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
