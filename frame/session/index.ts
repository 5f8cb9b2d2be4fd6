/** Whether somebody is signed in, and who. */

export { ApiProvider, type ApiState, sessionStart, useApi } from './ApiProvider'
