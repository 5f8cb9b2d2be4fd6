import type {
  NavigationAction,
  ParamListBase,
  Router,
  TabNavigationState,
} from 'expo-router/react-navigation'

type Tabs = TabNavigationState<ParamListBase>
type Asked = { name?: string; params?: { screen?: string; params?: object } }

/** A link to the board leads to the one that is there: left to itself the navigator would open a second. */
export function boardKept<Action extends NavigationAction>(
  original: Router<Tabs, Action>,
): Partial<Router<Tabs, Action>> {
  return {
    getStateForAction(state, action, options) {
      // Between two tabs there is nothing to close.
      const asked = action.type === 'POP_TO' ? { ...action, type: 'NAVIGATE' } : action
      const next = original.getStateForAction(state, asked, options)
      const board = boardAsked(asked)
      const markets = state.routes.find(({ name }) => name === 'markets')
      const left = markets?.state?.routes[0]
      if (!next || !board || !markets || left?.name !== 'index') return next

      const shown = { ...left, params: board.params }
      const kept = { ...markets, state: { ...markets.state, index: 0, routes: [shown] } }
      const routes = next.routes.map(route => (route.key === kept.key ? kept : route))
      return { ...next, routes } as typeof next
    },
  }
}

/** What a link to the board asks of it. */
function boardAsked({ type, payload = {} }: NavigationAction): Asked['params'] {
  const { name, params } = payload as Asked
  const leadsToBoard = type === 'NAVIGATE' && name === 'markets' && params?.screen === 'index'
  return leadsToBoard ? params : undefined
}
