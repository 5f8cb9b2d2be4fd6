import { useTurn } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { usePathname } from 'expo-router'
import { Children, Component, type ReactNode } from 'react'

type BesideProps = {
  children: ReactNode
  /** An error message, shown as a toast. For things that players open themselves. */
  failure?: string
}

/**
 * An error boundary for each of its children: bars, badges, tips and sheets that accompany a page. If one of
 * them throws, only that one disappears, and it is rendered again on the next page.
 */
export function Beside({ children, failure }: BesideProps) {
  const page = usePathname()
  const turn = useTurn()
  return Children.map(children, each => (
    <Boundary key={turn} page={page} failure={failure}>
      {each}
    </Boundary>
  ))
}

type BoundaryProps = BesideProps & { page: string }

class Boundary extends Component<BoundaryProps> {
  override state = { hasFailed: false }

  static getDerivedStateFromError() {
    return { hasFailed: true }
  }

  override componentDidCatch() {
    if (this.props.failure) toast.error(this.props.failure)
  }

  override componentDidUpdate({ page }: BoundaryProps) {
    if (this.state.hasFailed && page !== this.props.page) this.setState({ hasFailed: false })
  }

  override render() {
    return this.state.hasFailed ? null : this.props.children
  }
}
