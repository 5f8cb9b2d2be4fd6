export { PortfolioStack as default } from '@quorvex/shell/stacks'
