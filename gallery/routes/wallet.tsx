export { WalletGallery as default } from '../wallet/WalletGallery'
