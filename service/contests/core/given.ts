import { Numeric } from '@quorvex/service/http'
import Type from 'typebox'

/** What a caller wants a contest to be like. Each reader takes the fields it knows. */
export type Given = Record<string, unknown>

/** A whole number of players, picks or brackets. */
export const Count = Type.Codec(Numeric)
  .Decode(value => Math.max(0, Math.floor(value)))
  .Encode(value => value)
