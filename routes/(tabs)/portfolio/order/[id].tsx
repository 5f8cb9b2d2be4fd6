export { OrderDetail as default } from '@quorvex/features/portfolio/order/OrderDetail'
