// Loads the board together with this layout and not after it, because most visits start there.
import './index'

export { MarketsStack as default } from '@quorvex/shell/stacks'
