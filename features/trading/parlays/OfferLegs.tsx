/*
 * Lists the titles of an offer's legs with dividers between them, each cut to the caller's number
 * of lines, and shows a short notice if the legs are absent or empty.
 */
import type { ParlayOffer } from '@quorvex/api'
import { Divider, Text, VStack } from '@quorvex/ui'
import { Fragment } from 'react'

type OfferLegsProps = Pick<ParlayOffer, 'legs'> & {
  /** The maximum number of text lines for each leg. */
  maxLines: number
}

export function OfferLegs({ legs = [], maxLines }: OfferLegsProps) {
  if (legs.length === 0) return <Text color="textSecondary">Legs unavailable</Text>
  return (
    <VStack gap="sm">
      {legs.map(({ order_id, title }, index) => (
        <Fragment key={order_id}>
          {index > 0 && <Divider />}
          <Text numberOfLines={maxLines}>{title}</Text>
        </Fragment>
      ))}
    </VStack>
  )
}
