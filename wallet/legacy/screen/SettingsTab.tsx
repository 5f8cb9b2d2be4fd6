/*
 * Puts the wallet settings into a scrolling page without a title.
 */
import { WalletSettings } from '../limits/WalletSettings'
import { Page } from './Page'

export function SettingsTab() {
  return (
    <Page>
      <WalletSettings />
    </Page>
  )
}
