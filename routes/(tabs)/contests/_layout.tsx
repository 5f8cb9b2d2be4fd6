export { ContestsStack as default } from '@quorvex/shell/stacks'
