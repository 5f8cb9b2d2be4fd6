export { MarketsStack as default } from '@quorvex/frame/shell/stacks'
