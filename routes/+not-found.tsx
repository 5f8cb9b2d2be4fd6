export { NotFound as default } from '@quorvex/shell/NotFound'
