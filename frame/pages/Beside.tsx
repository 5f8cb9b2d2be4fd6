import { useTurn } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { usePathname } from 'expo-router'
import { Children, Component, type ReactNode } from 'react'

type BesideProps = {
  children: ReactNode
  /** For what players open themselves: they are told why it doesn't come. */
  failure?: string
}

/**
 * Holds what accompanies pages: bars, badges, tips, sheets. Should one of them fail, it alone is left out
 * until the next page, and the page that is open stands.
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
