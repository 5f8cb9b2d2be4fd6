export { AuthLayout as default } from '@quorvex/frame/shell/stacks'
