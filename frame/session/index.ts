export { ApiProvider, type ApiState, useApi } from './ApiProvider'
