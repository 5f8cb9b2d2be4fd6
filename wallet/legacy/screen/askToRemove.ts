import { alert } from '@quorvex/wallet/kit'

/** Asks for confirmation, because adding a payment method again takes much longer than removing it. */
export function askToRemove(remove: () => void) {
  alert(
    'Remove Account',
    'Are you sure you want to remove this account? This may take up to 24 hours to process.',
    [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Remove', style: 'destructive', onPress: remove },
    ],
  )
}
