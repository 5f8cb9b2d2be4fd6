/*
 * Switches between the list of transactions and the details of one order. The selection is the
 * only state: undefined means the list, which is what Back restores.
 */
import { useState } from 'react'
import { TransactionDetail } from '../history/TransactionDetail'
import { type OrderSelection, TransactionList } from '../history/TransactionList'
import { Page } from './Page'

export function HistoryTab() {
  const [selected, select] = useState<OrderSelection>()
  if (!selected) {
    return (
      <Page>
        <TransactionList onOrderPress={select} />
      </Page>
    )
  }
  return (
    <Page back={{ label: 'History', onPress: () => select(undefined) }} title="Transaction Details">
      <TransactionDetail {...selected} />
    </Page>
  )
}
