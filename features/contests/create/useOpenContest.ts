import { watchSession } from '@quorvex/api'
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
import { contractsOf, payloadOf } from './form/payload'
import type { CreateForm } from './form/useCreateForm'
import { type HalfMadeContest, isOpening, type SubmitTask } from './useHalfMade'

type Step = { label: string; run: () => Promise<'go on' | 'stop'> }

/** Creates the contest, offers its selections and opens it. However often it is tried, one opens. */
export function useOpenContest(
  { type, fields, issues, buildPayload }: CreateForm,
  { attempt, begunAt, patch }: HalfMadeContest,
) {
  const create = useCreateEngagement()
  const offer = useAddContracts()
  const activate = useActivateEngagement()
  const setTasks = (tasks: SubmitTask[]) => patch(() => ({ tasks }))
  const finish = (engagement_key: string) =>
    patch(() => ({ opened: { engagement_key, at: Date.now() } }))

  const open = async (stillLasts: () => boolean) => {
    if (!type) return
    const contracts = contractsOf(fields)
    // As if at a fixed time: only what the organiser changes makes another contest.
    const madeFrom = JSON.stringify([type, payloadOf(fields, 0), contracts])
    let engagement_key = attempt?.engagement_key ?? ''
    const note = (mayBeOpen = false) =>
      patch(() => ({
        attempt: { engagement_key, madeFrom, code: fields.shared.competition_code, mayBeOpen },
      }))

    const creating: Step = {
      label: 'Creating the contest',
      run: async () => {
        if (attempt?.madeFrom === madeFrom) return 'go on'
        if (attempt?.mayBeOpen && (await hasOpened(engagement_key))) {
          toast.info('Your contest had opened already, without your last changes.')
          finish(engagement_key)
          return 'stop'
        }
        // By this the service knows the draft of an earlier attempt, which gives way to this one.
        const input = { ...buildPayload(), begun_at: begunAt }
        const created = await create.mutateAsync({ type, input })
        engagement_key = created.engagement_key
        note()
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
          note(failure instanceof UnheardAnswer)
          throw failure
        })
        if (stillLasts()) toast.success(`${fields.shared.title.trim()} is open for entries.`)
        finish(engagement_key)
        return 'stop'
      },
    }
    const hasSelections = contracts.length > 0
    const steps = hasSelections ? [creating, offering, opening] : [creating, opening]
    await runInTurn(steps, setTasks, stillLasts)
  }

  const submit = async () => {
    if (issues.length > 0) return
    // A second press may come before the first has been drawn, or from a wizard that was opened anew.
    let isBusy = false
    patch(now => {
      isBusy = isOpening(now)
      return isBusy ? {} : { error: undefined }
    })
    if (isBusy) return
    const stillLasts = watchSession()
    await open(stillLasts).catch((failure: unknown) =>
      patch(() => ({ error: errorMessage(failure) })),
    )
  }
  return submit
}

/** The first that fails ends it, and is thrown. */
async function runInTurn(
  steps: Step[],
  show: (tasks: SubmitTask[]) => void,
  stillLasts: () => boolean,
) {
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
    // The rest is no matter of whoever signs in next.
    if (next === 'go on' && !stillLasts()) {
      showAt(place + 1, 'failed')
      throw new Error('You were signed out before it had opened. Trying again is safe.')
    }
    if (next === 'stop') return showAt(place, 'done')
  }
}
