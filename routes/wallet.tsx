export { WalletScreen as default } from '@quorvex/wallet/money/WalletScreen'
