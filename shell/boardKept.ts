import type {
  NavigationAction,
  ParamListBase,
  Router,
  TabNavigationState,
} from 'expo-router/react-navigation'

type Tabs = TabNavigationState<ParamListBase>
type Asked = { name?: string; params?: { screen?: string; params?: object } }

/**
 * Extends the tab navigator, so that a link to the board returns to the board that is already open, with its
 * state. By default, the navigator would open a second one.
 */
export function boardKept<Action extends NavigationAction>(
  original: Router<Tabs, Action>,
): Partial<Router<Tabs, Action>> {
  return {
    getStateForAction(state, action, options) {
      // Links with `dismissTo` send POP_TO, which the tab navigator doesn't know. Between tabs, it means the
      // same as NAVIGATE.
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

/** Returns the params of a link to the board, or undefined if the action doesn't lead there. */
function boardAsked({ type, payload = {} }: NavigationAction): Asked['params'] {
  const { name, params } = payload as Asked
  const leadsToBoard = type === 'NAVIGATE' && name === 'markets' && params?.screen === 'index'
  return leadsToBoard ? params : undefined
}
