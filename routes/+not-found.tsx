export { NotFound as default } from '@quorvex/frame/shell/NotFound'
