import { alert } from '@quorvex/wallet/kit'

/** A payment method is soon removed and long in adding: no single press does it. */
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
