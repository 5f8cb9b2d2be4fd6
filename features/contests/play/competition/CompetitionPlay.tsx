import { EmptyState } from '@quorvex/ui'
import type { PlayProps } from '../playProps'
import { PickemPlay } from './PickemPlay'
import { isWager } from './rules/rules'
import { WagerPlay } from './wager/WagerPlay'

/** Players either pick winners, or stake wagers from a balance that the contest gives them. */
export function CompetitionPlay(props: PlayProps<'competition'>) {
  const { detail } = props.detail
  if (!detail.contracts?.length) {
    return (
      <EmptyState
        icon="clipboard-list"
        title="No selections yet"
        description="The organizer hasn't added anything to pick from."
      />
    )
  }
  return isWager(detail) ? <WagerPlay {...props} /> : <PickemPlay {...props} />
}
