export { MarketsStack as default } from '@quorvex/shell/stacks'
