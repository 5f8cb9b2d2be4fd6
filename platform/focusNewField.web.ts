export { focusNewField } from './browser/useKeepFocus'
