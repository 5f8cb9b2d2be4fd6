export { RootLayout as default } from '@quorvex/frame/shell/RootLayout'
export { ErrorBoundary } from 'expo-router'
