export { RootLayout as default } from '@quorvex/shell/RootLayout'
export { ErrorBoundary } from 'expo-router'
