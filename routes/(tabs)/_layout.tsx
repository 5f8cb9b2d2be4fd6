export { TabsLayout as default } from '@quorvex/frame/shell/TabsLayout'
