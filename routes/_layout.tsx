/*
 * Gives the router the root layout, its error boundary, and another for screens.
 */
import { PageFailed } from '@quorvex/shell/PageFailed'

export { AppFailed as ErrorBoundary } from '@quorvex/shell/PageFailed'
export { RootLayout as default } from '@quorvex/shell/RootLayout'

export const unstable_settings = { screenErrorBoundary: PageFailed }
