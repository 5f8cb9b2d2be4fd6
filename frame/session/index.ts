export { ApiProvider, type ApiState, sessionStart, useApi } from './ApiProvider'
