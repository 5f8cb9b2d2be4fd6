import type { ParlayOffer } from '@quorvex/api'
import { Divider, Text, VStack } from '@quorvex/ui'
import { Fragment } from 'react'

export function OfferLegs({ legs = [] }: Pick<ParlayOffer, 'legs'>) {
  if (legs.length === 0) return <Text color="textSecondary">Legs unavailable</Text>
  return (
    <VStack gap="sm">
      {legs.map(({ order_id, title }, index) => (
        <Fragment key={order_id}>
          {index > 0 && <Divider />}
          <Text numberOfLines={2}>{title}</Text>
        </Fragment>
      ))}
    </VStack>
  )
}
