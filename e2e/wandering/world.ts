import { controlsOf, type TestPlayer } from '../controls'
import type { Game } from '../games'
import { OtherPlayers } from './otherPlayers'
import type { Chance } from './random'
import type { PathValues } from './urls'

type Contest = { engagement_key: string; player_id: string; kind: string }

type WorldEvent = () => Promise<unknown>

const KINDS = ['competition', 'squares', 'bracket', 'calcutta', 'flash', 'poll']

const QUARTER = 'How many minutes is a quarter?'
const TOUCHDOWN = 'How many points is a touchdown worth?'

/** The settings that contests of each kind need besides the defaults. */
const DETAILS: Record<string, object> = {
  squares: { square_price: 5 },
  flash: { outcomes: ['They go', 'They punt'], max_stake: 50 },
  poll: {
    buy_in: 5,
    questions: [
      { prompt: QUARTER, input_type: 'number', answer: '15' },
      {
        prompt: TOUCHDOWN,
        options: [{ label: 'Seven' }, { label: 'Six', correct: true }],
        seconds_allowed: 90,
      },
    ],
  },
}

/** The actions that bring contests of each kind closer to their end. */
const MOVES: Record<string, { move: string; [detail: string]: unknown }[]> = {
  competition: [{ move: 'settle' }],
  squares: [{ move: 'score', home_score: 7, away_score: 3 }],
  bracket: [{ move: 'play_round' }, { move: 'settle' }],
  calcutta: [{ move: 'start' }, { move: 'close' }, { move: 'play_round' }, { move: 'settle' }],
  flash: [
    { move: 'resolve', outcome: 'They go' },
    { move: 'void', reason: 'the play was called back' },
  ],
  poll: [QUARTER, TOUCHDOWN].flatMap(prompt =>
    ['open_question', 'close_question', 'resolve_question'].map(move => ({ move, prompt })),
  ),
}

/** Returns a random action for a contest. Contests of any kind may be closed, and a few are cancelled. */
const moveOf = (kind: string, chance: Chance) =>
  chance.pick([{ move: 'lock' }, { move: 'cancel' }, ...(MOVES[kind] ?? [])], ({ move }) =>
    move === 'cancel' ? 0.2 : 1,
  )

/**
 * What happens on the service while the simulated players use the app. Games start, score, end or are
 * postponed, contests fill up and pay out, and other players trade, challenge, follow and comment.
 */
export class SimulatedWorld {
  readonly controls
  /** The reasons why comments of other players were refused. They should all have been accepted. */
  readonly refusals = new Set<string>()
  private games: Game[] = []
  private contests: Contest[] = []
  private crowd: OtherPlayers
  private running: Promise<void> | undefined
  private isStopped = true

  constructor(
    origin: string,
    private chance: Chance,
    /** The simulated players who use the app. */
    private wanderers: TestPlayer[],
    /** Returns the URLs of the pages that these players have open. */
    private openUrls: () => string,
  ) {
    this.controls = controlsOf(origin)
    this.crowd = new OtherPlayers(this.controls, chance)
  }

  async setUp() {
    await this.crowd.createPlayers()
    for (const kind of [...KINDS, ...KINDS]) await this.openContest(kind)
    for (let games = 0; games < 3; games++) await this.openGame()
    for (const player of this.wanderers) await this.givePosition(player).catch(() => undefined)
    for (let offers = 0; offers < 3; offers++) await this.offerParlay()
  }

  async start() {
    await this.crowd.createPlayers()
    this.isStopped = false
    await this.control('/traders', { changes_per_second: 3 })
    this.running = this.run()
  }

  /** Stops everything, so that nothing changes while pages are compared with the service. */
  async stop() {
    this.isStopped = true
    await this.running
    await this.control('/traders', { changes_per_second: 0 })
  }

  /** Returns values for the parameters of paths, so that the pages there have content. */
  pathValues = (): PathValues => {
    const contests = this.games.map(({ contest_id }) => contest_id)
    const people = [...this.crowd.people, ...this.wanderers].map(({ player_id }) => player_id)
    const latest = KINDS.map(kind => {
      const contest = this.contests.findLast(each => each.kind === kind)
      return [`contests/${kind}`, contest ? [contest.engagement_key] : []]
    })
    return {
      ...Object.fromEntries(latest),
      'markets/contest_id': contests,
      'contests/engagement_key': this.contests.map(({ engagement_key }) => engagement_key),
      'player/id': people,
      'network/player_id': people,
      'h2h/opponent_id': people,
    }
  }

  private async run() {
    while (!this.isStopped) {
      const runEvent = this.chance.pick(this.events, ([weight]) => weight)[1]
      // Many actions are refused, for example because the contest is over or the game has started.
      await runEvent().catch(() => undefined)
      await new Promise(resolve => setTimeout(resolve, this.chance.between(300, 1_500)))
    }
  }

  private events: [number, WorldEvent][] = [
    [2, () => this.openGame()],
    [6, () => this.trade()],
    [3, () => this.updateScore()],
    [1, () => this.finish()],
    [0.5, () => this.postpone()],
    [1, () => this.openContest(this.chance.pick(KINDS))],
    [3, () => this.moveContest()],
    [2, () => this.crowd.join(this.someContest(['competition', 'poll']).engagement_key)],
    [2, () => this.crowd.bid(this.someContest(['squares', 'calcutta']).engagement_key)],
    // An order of a simulated player, as if from their other device.
    [1, () => this.trade(undefined, { player_id: this.someone().player_id })],
    [1, () => this.challenge()],
    [1, () => this.givePosition(this.someone())],
    [1, () => this.crowd.settleChallenge()],
    [1, () => this.offerParlay()],
    [0.5, () => this.crowd.takeParlay()],
    [0.5, () => this.crowd.createGroup(this.someone())],
    [0.5, () => this.crowd.endGroup(this.someone())],
    // Refused if the player has blocked the follower.
    [1, () => this.crowd.follow(this.someone().player_id)],
    [1, () => this.comment()],
    [1, () => this.control('/payments', { player_id: this.someone().player_id, clear: true })],
    [1, () => this.notify()],
  ]

  private control(path: string, body: object) {
    return this.controls.control<Record<string, unknown>>(path, body)
  }

  /** Chooses an item, preferably one whose page a player has open. */
  private pickSeen<Item>(items: Item[], nameOf: (item: Item) => string) {
    const seen = this.openUrls()
    return this.chance.pick(items, item => (seen.includes(nameOf(item)) ? 8 : 1))
  }

  private someGame = () => this.pickSeen(this.games, ({ contest_id }) => contest_id)

  private someone = () => this.chance.pick(this.wanderers)

  private someContest = (kinds = KINDS) =>
    this.pickSeen(
      this.contests.filter(({ kind }) => kinds.includes(kind)),
      ({ engagement_key }) => engagement_key,
    )

  private async openGame() {
    const game = await this.controls.control<Game>('/games', {
      league_id: this.chance.pick(['11', '12', '13']),
      starts_in_minutes: this.chance.pick([0.2, 0.5, 2, 30]),
    })
    this.games.push(game)
    await this.trade(game)
    await this.trade(game)
  }

  /** Places another player's bid on an outcome, which also offers the opposite outcome. */
  private trade(game = this.chance.pick(this.games), overrides = {}) {
    return this.control('/orders', {
      player_id: this.crowd.anyone().player_id,
      order_context_hash: this.chance.pick(game.outcomes).order_context_hash,
      price: this.chance.between(20, 75) / 100,
      amount: this.chance.between(2, 30),
      ...overrides,
    })
  }

  /** Gives the player a position, if they can pay for it. */
  private async givePosition({ player_id }: TestPlayer) {
    const game = this.chance.pick(this.games)
    const winner = game.outcomes.filter(({ market }) => market === 'Winner')
    const [away, home] = winner.map(({ order_context_hash }) => order_context_hash)
    await this.trade(game, { player_id, order_context_hash: away, price: 0.5, amount: 5 })
    await this.trade(game, { order_context_hash: home, price: 0.5, amount: 50 })
  }

  private offerParlay() {
    const legs = this.games.slice(-2).map(({ outcomes }) => ({ ...outcomes[1], odds: 100 }))
    return this.crowd.offerParlay(legs).catch(() => 'One of its games may have begun.')
  }

  private challenge() {
    return this.trade(this.chance.pick(this.games), { h2h_id: this.someone().player_id })
  }

  private updateScore() {
    return this.control(`/games/${this.someGame().contest_id}`, {
      status: 'live',
      away_score: this.chance.between(0, 40),
      home_score: this.chance.between(0, 40),
    })
  }

  private async finish() {
    const game = this.someGame()
    if (this.games.length > 3) this.games = this.games.filter(each => each !== game)
    await this.control(`/games/${game.contest_id}`, { status: 'final', settle: true })
  }

  private postpone() {
    const { contest_id } = this.someGame()
    return this.control(`/games/${contest_id}`, { status: 'postponed' })
  }

  private async openContest(kind: string) {
    const isAuction = kind === 'calcutta'
    // Two of the players join at once, because nobody can join an auction after its start.
    const early = isAuction ? this.wanderers.slice(0, 2).map(({ player_id }) => player_id) : []
    const players = this.chance.happens(0.5) ? [this.crowd.anyone().player_id] : []
    const contest = await this.controls.control<Omit<Contest, 'kind'>>('/contests', {
      engagement_type: kind,
      title: `${kind} ${this.chance.between(100, 999)}`,
      // Some contests are organised by a simulated player.
      ...(this.chance.happens(0.3) && { player_id: this.someone().player_id }),
      // Some contests have few places, and some close soon.
      ...(this.chance.happens(0.3) && { max_players: 3, max_participants: 3, max_brackets: 3 }),
      ...(this.chance.happens(0.2) && { closes_at: new Date(Date.now() + 90_000).toISOString() }),
      players: [...players, ...early],
      ...DETAILS[kind],
    })
    if (isAuction && this.chance.happens(0.8)) {
      await this.control(`/contests/${encodeURIComponent(contest.engagement_key)}`, {
        move: 'start',
      })
    }
    // Keep only the latest contests, because the players have seen enough of the older ones.
    this.contests = [...this.contests.slice(-20), { ...contest, kind }]
  }

  /** Moves a contest on. If it was the latest of its kind, opens a new one first. */
  private async moveContest() {
    const contest = this.someContest()
    const { engagement_key, kind } = contest
    if (contest === this.contests.findLast(each => each.kind === kind)) await this.openContest(kind)
    const path = `/contests/${encodeURIComponent(engagement_key)}`
    return this.control(path, moveOf(kind, this.chance))
  }

  private comment() {
    return this.crowd
      .comment(this.someContest().engagement_key)
      .catch(refusal => this.refusals.add(String(refusal)))
  }

  private notify() {
    return this.control('/notifications', {
      player_id: this.someone().player_id,
      title: 'A word from the exchange',
      body: 'Something is going on.',
      category: 'contests.activity',
    })
  }
}
