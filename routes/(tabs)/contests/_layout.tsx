export { ContestsStack as default } from '@quorvex/frame/shell/stacks'
