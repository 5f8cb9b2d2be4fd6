import type * as Api from './index'
import type { NUMBER_FIELDS, TEXT_FIELDS } from './transport/numberFields'

type Numbers = FieldsOfResponses<number>
type Texts = FieldsOfResponses<string>
type Listed = keyof typeof NUMBER_FIELDS

type Differences = Record<
  | `add ${Exclude<Numbers, Texts | Listed>}`
  | `remove ${Exclude<Listed, Numbers>}`
  | `keep ${Listed & Numbers & Texts}, which is now also a text`,
  true
>

/**
 * Keeps the list in `transport/numberFields.ts` in line with the response types: if they differ, the compiler
 * reports here which names to add or remove. Nothing imports this file. It is separate, because that list
 * can't import the types without an import cycle.
 *
 * "keep price, which is now also a text" means that a response type has a string with the name of a number
 * field. Don't remove the name from the list: prices that a service sends as strings would stay strings. If
 * the new field holds a number, make its type `number`, because it is converted. If it holds a text, the
 * conversion would lose it: add the name of the object that contains it to `TEXT_FIELDS`.
 */
export const noDifferences: Differences = {}

type Functions = typeof Api &
  typeof Api.BetRouterApi &
  typeof Api.FlashApi &
  typeof Api.NotificationsV2Api

type FieldsOfResponses<Kind> =
  | FieldsOf<Kind, Api.BalanceChange>
  | {
      [Name in keyof Functions]: Functions[Name] extends (
        ...values: never[]
      ) => Promise<infer Response>
        ? FieldsOf<Kind, Response>
        : never
    }[keyof Functions]

/** The names of the fields that hold values of the type `Kind`, directly or in an array or map. */
type FieldsOf<Kind, Value, Name = never> = Value extends Kind
  ? Name
  : Value extends readonly (infer Item)[]
    ? FieldsOf<Kind, Item, Name>
    : Value extends object
      ? {
          [Key in keyof Value]-?: Key extends keyof typeof TEXT_FIELDS
            ? never
            : FieldsOf<Kind, Value[Key], string extends Key ? Name : Key>
        }[keyof Value]
      : never
