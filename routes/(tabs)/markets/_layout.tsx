// What the app opens with comes along, not after it.
import './index'

export { MarketsStack as default } from '@quorvex/shell/stacks'
