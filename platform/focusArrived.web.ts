export { focusArrived } from './browser/useFocusKept'
