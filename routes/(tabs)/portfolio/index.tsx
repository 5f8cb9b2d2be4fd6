export { PortfolioScreen as default } from '@quorvex/features/portfolio/overview/PortfolioScreen'
