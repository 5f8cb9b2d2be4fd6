import type * as Api from './index'
import type { NUMBER_FIELDS, TEXT_FIELDS } from './transport/numberFields'

/** Fields that are numbers in all response types. A field that is a string in any of them doesn't count. */
type Numbers = Exclude<FieldsOfResponses<number>, FieldsOfResponses<string>>
type Listed = keyof typeof NUMBER_FIELDS

type Differences = Record<
  `add ${Exclude<Numbers, Listed>}` | `remove ${Exclude<Listed, Numbers>}`,
  true
>

/**
 * Keeps the list in `transport/numberFields.ts` in line with the response types: if they differ, the compiler
 * reports here which names to add or remove. Nothing imports this file. It is separate, because that list
 * can't import the types without an import cycle.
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
