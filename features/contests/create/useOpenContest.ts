import {
  counted,
  hasOpened,
  useActivateEngagement,
  useAddContracts,
  useCreateEngagement,
} from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { useRef, useState } from 'react'
import { contractsOf, payloadOf } from './form/payload'
import type { CreateForm } from './form/useCreateForm'
import type { HalfMadeContest } from './useHalfMade'

export type SubmitTask = { label: string; state: 'pending' | 'running' | 'done' | 'failed' }

type Step = { label: string; run: () => Promise<'go on' | 'stop'> }

/** Creates the contest, offers its selections and opens it. However often it is tried, one opens. */
export function useOpenContest(
  { type, fields, issues, buildPayload }: CreateForm,
  { attempt, patch, forget }: HalfMadeContest,
) {
  const create = useCreateEngagement()
  const offer = useAddContracts()
  const activate = useActivateEngagement()
  const [tasks, setTasks] = useState<SubmitTask[]>([])
  const [error, setError] = useState<string>()
  const [openKey, setOpenKey] = useState<string>()
  // A second press may come before the first has been drawn.
  const isBusy = useRef(false)

  const finish = (engagement_key: string) => {
    setOpenKey(engagement_key)
    // The wizard has given way by then, and isn't seen empty.
    setTimeout(forget)
  }
  const open = async () => {
    if (!type) return
    const contracts = contractsOf(fields)
    // As if at a fixed time: only what the organiser changes makes another contest.
    const madeFrom = JSON.stringify([type, payloadOf(fields, 0), contracts])
    let engagement_key = attempt?.engagement_key ?? ''

    const creating: Step = {
      label: 'Creating the contest',
      run: async () => {
        if (attempt?.madeFrom === madeFrom) return 'go on'
        if (attempt?.mayBeOpen && (await hasOpened(engagement_key))) {
          toast.info('Your contest had opened already, without your last changes.')
          finish(engagement_key)
          return 'stop'
        }
        const created = await create.mutateAsync({ type, input: buildPayload() })
        engagement_key = created.engagement_key
        patch(() => ({ attempt: { engagement_key, madeFrom } }))
        return 'go on'
      },
    }
    const offering: Step = {
      label: `Offering ${counted(contracts.length, 'selection')}`,
      run: async () => {
        await offer.mutateAsync({ engagement_key, contracts })
        return 'go on'
      },
    }
    const opening: Step = {
      label: 'Opening it for entries',
      run: async () => {
        await activate.mutateAsync(engagement_key).catch((failure: unknown) => {
          const mayBeOpen = failure instanceof UnheardAnswer
          patch(() => ({ attempt: { engagement_key, madeFrom, mayBeOpen } }))
          throw failure
        })
        finish(engagement_key)
        return 'stop'
      },
    }
    const hasSelections = contracts.length > 0
    await runInTurn(hasSelections ? [creating, offering, opening] : [creating, opening], setTasks)
  }

  const submit = async () => {
    if (issues.length > 0 || isBusy.current) return
    isBusy.current = true
    setError(undefined)
    await open().catch((failure: unknown) => setError(errorMessage(failure)))
    isBusy.current = false
  }

  return {
    submit,
    tasks,
    error,
    isRunning: tasks.some(({ state }) => state === 'running'),
    wasTried: attempt !== undefined,
    /** The contest, once it is open. */
    openKey,
  }
}

/** The first that fails ends it, and is thrown. */
async function runInTurn(steps: Step[], show: (tasks: SubmitTask[]) => void) {
  const showAt = (place: number, state: SubmitTask['state']) =>
    show(
      steps.map(({ label }, index) => ({
        label,
        state: index < place ? 'done' : index === place ? state : 'pending',
      })),
    )
  for (const [place, { run }] of steps.entries()) {
    showAt(place, 'running')
    const next = await run().catch((failure: unknown) => {
      showAt(place, 'failed')
      throw failure
    })
    if (next === 'stop') return showAt(place, 'done')
  }
}
