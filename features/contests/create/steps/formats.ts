/*
 * Lists the formats that the wizard offers, and turns the form's fields back into the icon, colour
 * and label of the chosen one. The list is kept per contest type and flattened for choosing.
 */
import { competitionLabel, typeIdentity } from '@quorvex/exchange/engagements'
import type { PickerOption } from '@quorvex/ui'
import { type ContestFields, type CreateExtras, type CreateType, isPickem } from '../form/fields'

/**
 * Two competition formats share one type, and competition_type_id tells them apart. The value
 * joins both, which keeps it unique in the flattened list.
 */
type Format<Type extends CreateType> = PickerOption<string> & {
  type: Type
  competition_type_id?: CreateExtras['competition_type_id']
}

/**
 * The mapped type rejects a format that is filed under another type's key.
 */
const FORMATS: { [Type in CreateType]: Format<Type>[] } = {
  competition: [
    {
      value: 'competition:1',
      type: 'competition',
      competition_type_id: '1',
      label: "Pick'em",
      description: 'Everyone makes the same number of picks. Most correct takes it.',
    },
    {
      value: 'competition:2',
      type: 'competition',
      competition_type_id: '2',
      label: 'Wager',
      description: 'Players stake a virtual balance at live odds. Most earnings wins.',
    },
  ],
  squares: [
    {
      value: 'squares',
      type: 'squares',
      label: 'Auction Squares',
      description: 'A 100-square board auctioned off. Pays out on each period score.',
    },
  ],
}

/** All formats that the wizard offers. */
export const CREATE_FORMATS = Object.values(FORMATS).flat()

/** Returns the chosen format's icon, colour and label, as the contest will show them once it exists. */
export function formatIdentity(fields: ContestFields) {
  const type = fields.type ?? 'competition'
  // Whatever is not pick'em gets "net", squares included.
  const scoring_mode = isPickem(fields) ? 'wins' : 'net'
  return { ...typeIdentity(type), label: competitionLabel({ engagement_type: type, scoring_mode }) }
}
