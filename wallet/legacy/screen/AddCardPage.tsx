/*
 * Connects the card form to useAddCard, which receives onDone and the fallback error text and
 * whose whole result becomes the form's props.
 */
import { useAddCard } from '@quorvex/wallet/money'
import type { ComponentProps } from 'react'
import { AddCardForm } from '../adding/AddCardForm'
import { Page } from './Page'

type AddCardPageProps = Pick<ComponentProps<typeof Page>, 'back'> & { onDone: () => void }

export function AddCardPage({ back, onDone }: AddCardPageProps) {
  const adding = useAddCard(onDone, 'Failed to add card')
  return (
    <Page back={back}>
      <AddCardForm {...adding} />
    </Page>
  )
}
