import type { Browser } from '@playwright/test'
import { controlsOf } from '../controls'
import { Checks } from './checks'
import { Findings } from './findings'
import { Chance } from './random'
import { type PressCounts, type Traits, Wanderer } from './wanderer'
import { SimulatedWorld } from './world'
import { describeCounts, type WriteCounts } from './writes'

/** How long the players press controls before their pages are compared with the service. */
const ROUND_MS = 120_000

/** How long the players only watch their pages, while others still trade and play. */
const WATCHING_MS = 6_000

/**
 * Longer than 30 s, the interval at which pages refetch what the service doesn't push, such as scores and
 * standings.
 */
const REFETCH_MS = 32_000

const pause = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

type WanderOptions = {
  origin: string
  minutes: number
  seed: string
  isFaulty: boolean
  /** Compares all pages with the service, not only those with the player's own records. */
  comparesAllPages: boolean
  /** The width of every player's window. By default each has a random one. */
  width?: number
  /** Where a long run writes its findings: a path without an extension. */
  file?: string
}

export async function wander(browser: Browser, options: WanderOptions) {
  const { origin, minutes, seed, isFaulty, comparesAllPages, width, file } = options
  const { newPlayer, control } = controlsOf(origin)
  const richPlayer = await newPlayer({ cash: 3_000, promo: 20, practice: 5_000 })
  const other = await newPlayer({ cash: 1_000, practice: 5_000 })
  const newcomer = await newPlayer({ newcomer: true, verified: false, practice: 1_000 })
  const visitor = await newPlayer({ cash: 300, practice: 1_000 })
  for (const { player_id } of [richPlayer, other, visitor]) {
    await control('/payments', { player_id, pin: '2468', methods: ['card', 'bank'] })
  }
  const wanderers: Wanderer[] = []
  const world = new SimulatedWorld(
    origin,
    new Chance(`${seed} world`),
    [richPlayer, other, newcomer, visitor],
    () => wanderers.map(({ page }) => decodeURIComponent(page.url())).join(),
  )
  await world.setUp()

  const findings = new Findings(seed, file)
  const checks = new Checks(findings)
  const pressCounts: PressCounts = new Map()
  const writeCounts: WriteCounts = new Map()
  const people = [
    { name: 'a rich player', account: richPlayer, isSignedIn: true },
    { name: 'another player', account: other, isSignedIn: true },
    { name: 'a newcomer', account: newcomer, isSignedIn: true },
    // Not signed in yet. Signing in is this player's first goal.
    { name: 'a visitor', account: visitor },
  ]
  const until = Date.now() + minutes * 60_000
  wanderers.push(
    ...people.map(person => {
      const chance = new Chance(`${seed} ${person.name}`)
      const traits: Traits = {
        ...person,
        width: width ?? chance.pick([360, 390, 412, 600, 768, 820, 1_024, 1_280, 1_440]),
        keepsOrientation: width !== undefined,
        colorScheme: chance.pick(['light', 'dark']),
      }
      return new Wanderer(
        traits,
        chance,
        pressCounts,
        world.pathValues,
        origin,
        checks,
        isFaulty,
        writeCounts,
      )
    }),
  )

  const forAll = <Answer>(act: (wanderer: Wanderer) => Promise<Answer>) =>
    Promise.all(wanderers.map(act))

  await forAll(wanderer => wanderer.openApp(browser))
  while (Date.now() < until) {
    await world.start()
    const restAt = Math.min(until, Date.now() + ROUND_MS)
    await forAll(async wanderer => {
      while (Date.now() < restAt) await wanderer.step()
      await wanderer.rest()
    })
    await pause(WATCHING_MS)
    await world.stop()
    await pause(REFETCH_MS)
    await forAll(wanderer => wanderer.compare(comparesAllPages))
    const { balanced } = await control<{ balanced: boolean }>('/audit')
    if (!balanced) await wanderers[0]?.report('The service’s ledger adds up', 'The ledger is off')
  }
  for (const refusal of world.refusals) {
    await wanderers[0]?.report('Every player can comment on an open contest', refusal)
  }
  const steps = wanderers.reduce((sum, { stepCount }) => sum + stepCount, 0)
  const summary = `${steps} steps, ${pressCounts.size} kinds of controls, ${minutes} minutes: ${describeCounts(writeCounts)}`
  findings.write(summary)
  findings.writeSteps(wanderers.map(({ traits, steps }) => [traits.name, ...steps]))
  await Promise.all(wanderers.map(wanderer => wanderer.closeApp()))
  return { summary, findings }
}
