export { registerControls } from './controls'
