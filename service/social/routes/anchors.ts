/*
 * Declares schemas for an anchor's kind and an optional numeric cursor.
 */
import { fields, Numeric, Optional, Word } from '@quorvex/service/http'

export const AnchorType = Word('engagement', 'contest', 'post')

export const PAGE_QUERY = fields({ cursor: Optional(Numeric) })
