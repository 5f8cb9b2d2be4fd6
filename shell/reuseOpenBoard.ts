import type {
  NavigationAction,
  ParamListBase,
  Router,
  TabNavigationState,
} from 'expo-router/react-navigation'

type Tabs = TabNavigationState<ParamListBase>
type LinkPayload = { name?: string; params?: { screen?: string; params?: object } }

/**
 * Extends the tab navigator, so that a link to the board returns to the board that is already open, with its
 * state. By default, the navigator would open a second one.
 */
export function reuseOpenBoard<Action extends NavigationAction>(
  original: Router<Tabs, Action>,
): Partial<Router<Tabs, Action>> {
  return {
    getStateForAction(state, action, options) {
      // Links with `dismissTo` send POP_TO, which the tab navigator doesn't know. Between tabs, it means the
      // same as NAVIGATE.
      const tabAction = action.type === 'POP_TO' ? { ...action, type: 'NAVIGATE' } : action
      const next = original.getStateForAction(state, tabAction, options)
      const boardLink = boardLinkOf(tabAction)
      const markets = state.routes.find(({ name }) => name === 'markets')
      const openBoard = markets?.state?.routes[0]
      if (!next || !boardLink || !markets || openBoard?.name !== 'index') return next

      const updatedBoard = { ...openBoard, params: boardLink.params }
      const updatedMarkets = {
        ...markets,
        state: { ...markets.state, index: 0, routes: [updatedBoard] },
      }
      const routes = next.routes.map(route =>
        route.key === updatedMarkets.key ? updatedMarkets : route,
      )
      return { ...next, routes } as typeof next
    },
  }
}

/** Returns the params of a link to the board, or undefined if the action doesn't lead there. */
function boardLinkOf({ type, payload = {} }: NavigationAction): LinkPayload['params'] {
  const { name, params } = payload as LinkPayload
  const leadsToBoard = type === 'NAVIGATE' && name === 'markets' && params?.screen === 'index'
  return leadsToBoard ? params : undefined
}
