export { PortfolioStack as default } from '@quorvex/frame/shell/stacks'
