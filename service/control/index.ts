export { openControls } from './controls'
