export { TabsLayout as default } from '@quorvex/shell/TabsLayout'
