import type { Engagement } from './engagement'

/** Creates a store for the data that one kind of contest keeps about each of its contests. */
export function defineContestState<State>() {
  const states = new WeakMap<Engagement, State>()
  return {
    set: (engagement: Engagement, state: State) => {
      states.set(engagement, state)
      return state
    },
    of: (engagement: Engagement): State => {
      const state = states.get(engagement)
      if (!state) throw new Error(`${engagement.engagement_key} is of another kind`)
      return state
    },
  }
}
