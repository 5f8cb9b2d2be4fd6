import { createSessionCheck } from '@quorvex/api'
import {
  formatCount,
  useActivateEngagement,
  useAddContracts,
  useCreateEngagement,
} from '@quorvex/exchange/engagements'
import { createPageCheck } from '@quorvex/frame'
import { errorMessage } from '@quorvex/frame/queries'
import { NotSentError } from '@quorvex/frame/writes'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { toast } from '@quorvex/ui'
import { hashKey } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { contractsPayload } from './form/payload'
import type { CreateForm } from './form/useCreateForm'

export type SubmitTask = { label: string; state: 'pending' | 'running' | 'done' | 'failed' }

type Step = { label: string; run: () => Promise<unknown> }

/**
 * Creates the contest, adds its selections and opens it. A retry reuses the draft, so that only one
 * contest is created. If the organiser has changed anything since, a new contest is created instead,
 * because the draft has the old terms.
 */
export function useCreateContest({ type, fields, issues, buildPayload }: CreateForm) {
  const create = useCreateEngagement()
  const offer = useAddContracts()
  const activate = useActivateEngagement()
  const [tasks, setTasks] = useState<SubmitTask[]>([])
  const [error, setError] = useState<string>()
  const [draft, setDraft] = useState<{ key: string; terms: string }>()
  const [isOpen, setIsOpen] = useState(false)
  // A ref, because a second press can come before the first one has caused a re-render.
  const isBusy = useRef(false)

  const submit = async () => {
    if (!type || issues.length > 0 || isBusy.current) return
    isBusy.current = true
    setError(undefined)
    const isStillOnPage = createPageCheck()
    const isSamePlayer = createSessionCheck()
    const terms = hashKey([fields])
    let engagement_key = draft?.terms === terms ? draft.key : ''
    const contracts = contractsPayload(fields, serviceTime().getTime())
    const creating: Step = {
      label: 'Creating the contest',
      run: async () => {
        if (engagement_key) return
        const answer = await create.mutateAsync({ type, input: buildPayload() })
        engagement_key = answer.engagement_key
        setDraft({ key: engagement_key, terms })
      },
    }
    const offering: Step = {
      label: `Offering ${formatCount(contracts.length, 'selection')}`,
      run: () => offer.mutateAsync({ engagement_key, contracts }),
    }
    const opening: Step = {
      label: 'Opening it for entries',
      run: () => activate.mutateAsync(engagement_key),
    }
    const steps = contracts.length > 0 ? [creating, offering, opening] : [creating, opening]
    await runSteps(steps, setTasks, isSamePlayer).then(
      () => {
        setIsOpen(true)
        if (!isStillOnPage() && isSamePlayer()) toast.success('Contest opened.')
      },
      (failure: unknown) => setError(errorMessage(failure)),
    )
    isBusy.current = false
  }
  const isOpening = tasks.some(({ state }) => state === 'running')
  return { submit, tasks, error, createdKey: draft?.key, isOpening, isOpen }
}

/** Runs the steps in order, and throws the first error. Stops when another player has signed in. */
async function runSteps(
  steps: Step[],
  show: (tasks: SubmitTask[]) => void,
  isSamePlayer: () => boolean,
) {
  const showAt = (taskIndex: number, state: SubmitTask['state']) =>
    show(
      steps.map(({ label }, index) => ({
        label,
        state: index < taskIndex ? 'done' : index === taskIndex ? state : 'pending',
      })),
    )
  for (const [taskIndex, { run }] of steps.entries()) {
    if (!isSamePlayer()) throw new NotSentError()
    showAt(taskIndex, 'running')
    await run().catch((failure: unknown) => {
      showAt(taskIndex, 'failed')
      throw failure
    })
  }
  showAt(steps.length, 'done')
}
