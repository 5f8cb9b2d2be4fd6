/*
 * Holds the anchor kinds and paging query that several routes share.
 */
import { fields, Numeric, OneOf, Optional } from '@quorvex/service/http'

export const AnchorType = OneOf('engagement', 'contest', 'post')

export const PAGE_QUERY = fields({ cursor: Optional(Numeric) })
