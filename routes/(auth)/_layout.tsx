export { AuthLayout as default } from '@quorvex/shell/stacks'
