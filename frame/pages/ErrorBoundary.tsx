import { usePlayerSessionId } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { usePathname } from 'expo-router'
import { Children, Component, type ReactNode } from 'react'

type ErrorBoundaryProps = {
  children: ReactNode
  /** An error message, shown as a toast. For things that players open themselves. */
  failure?: string
}

/**
 * An error boundary for each of its children: bars, badges, tips and sheets that accompany a page. If one of
 * them throws, only that one disappears, and it is rendered again on the next page.
 */
export function ErrorBoundary({ children, failure }: ErrorBoundaryProps) {
  const page = usePathname()
  const sessionId = usePlayerSessionId()
  return Children.map(children, each => (
    <ChildBoundary key={sessionId} page={page} failure={failure}>
      {each}
    </ChildBoundary>
  ))
}

type ChildBoundaryProps = ErrorBoundaryProps & { page: string }

class ChildBoundary extends Component<ChildBoundaryProps> {
  override state = { hasFailed: false }

  static getDerivedStateFromError() {
    return { hasFailed: true }
  }

  override componentDidCatch() {
    if (this.props.failure) toast.error(this.props.failure)
  }

  override componentDidUpdate({ page }: ChildBoundaryProps) {
    if (this.state.hasFailed && page !== this.props.page) this.setState({ hasFailed: false })
  }

  override render() {
    return this.state.hasFailed ? null : this.props.children
  }
}
