export { PortfolioHistoryScreen as default } from '@quorvex/features/portfolio/history/HistoryScreen'
