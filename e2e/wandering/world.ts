import { controlsOf, type TestPlayer } from '../controls'
import type { Game } from '../games'
import type { Chance } from './random'
import type { Names } from './roads'

type Contest = { engagement_key: string; player_id: string; kind: string }

type Happening = () => Promise<unknown>

const KINDS = ['competition', 'squares', 'bracket', 'calcutta', 'flash', 'poll']

/** What the contests of a kind need beside their defaults. */
const DETAILS: Record<string, object> = {
  squares: { square_price: 5 },
  flash: { outcomes: ['They go', 'They punt'], max_stake: 50 },
  poll: {
    buy_in: 5,
    questions: [
      { prompt: 'How many minutes is a quarter?', input_type: 'number', answer: '15' },
      {
        prompt: 'How many points is a touchdown worth?',
        options: [{ label: 'Seven' }, { label: 'Six', correct: true }],
        seconds_allowed: 90,
      },
    ],
  },
}

/**
 * What goes on while players wander: games begin, score, end and are paid out, contests open, lock and
 * pay, others trade, challenge, follow and comment, money arrives.
 */
export class LivingWorld {
  readonly controls
  /** What others sent and should have been taken. */
  readonly refusals = new Set<string>()
  private games: Game[] = []
  private contests: Contest[] = []
  private crowd: TestPlayer[] = []
  private living: Promise<void> | undefined
  private isAsleep = true

  constructor(
    private origin: string,
    private chance: Chance,
    /** Who is wandering. */
    private wanderers: TestPlayer[],
  ) {
    this.controls = controlsOf(origin)
  }

  async begin() {
    await this.gather()
    for (const kind of [...KINDS, ...KINDS]) await this.openContest(kind)
    for (let games = 0; games < 3; games++) await this.openGame()
    for (const player of this.wanderers) await this.sellTo(player).catch(() => undefined)
    for (let offers = 0; offers < 3; offers++) await this.offerParlay()
  }

  /** Sessions end after a while: others come in time. */
  private async gather() {
    const { newPlayer } = this.controls
    this.crowd = await Promise.all(
      [1, 2, 3].map(() => newPlayer({ cash: 5_000, practice: 50_000 })),
    )
  }

  async wake() {
    await this.gather()
    this.isAsleep = false
    await this.control('/traders', { changes_per_second: 3 })
    this.living = this.live()
  }

  /** Nothing happens any more, so that everybody can see what is. */
  async sleep() {
    this.isAsleep = true
    await this.living
    await this.control('/traders', { changes_per_second: 0 })
  }

  /** What stands in the addresses of pages that show something. */
  names = (): Names => {
    const contests = this.games.map(({ contest_id }) => contest_id)
    const people = [...this.crowd, ...this.wanderers].map(({ player_id }) => player_id)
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

  private async live() {
    while (!this.isAsleep) {
      const happening = this.chance.pick(this.happenings, ([weight]) => weight)[1]
      // The controls refuse, like many a thing in life: that contest is over, that game has begun.
      await happening().catch(() => undefined)
      await new Promise(resolve => setTimeout(resolve, this.chance.between(300, 1_500)))
    }
  }

  private happenings: [number, Happening][] = [
    [2, () => this.openGame()],
    [6, () => this.trade()],
    [3, () => this.playOn()],
    [1, () => this.finish()],
    [1, () => this.openContest(this.chance.pick(KINDS))],
    [2, () => this.moveContest()],
    // From another device of theirs.
    [1, () => this.trade(undefined, { player_id: this.someone().player_id })],
    [1, () => this.challenge()],
    [1, () => this.sellTo(this.someone())],
    [1, () => this.offerParlay()],
    [1, () => this.follow()],
    [1, () => this.comment()],
    [1, () => this.control('/payments', { player_id: this.someone().player_id, clear: true })],
    [1, () => this.tell()],
  ]

  private control(path: string, body: object) {
    return this.controls.control<Record<string, unknown>>(path, body)
  }

  private someone = () => this.chance.pick(this.wanderers)

  private async openGame() {
    const game = await this.controls.control<Game>('/games', {
      league_id: this.chance.pick(['11', '12', '13']),
      starts_in_minutes: this.chance.pick([0.2, 0.5, 2, 30]),
    })
    this.games.push(game)
    await this.trade(game)
    await this.trade(game)
  }

  /** Somebody bids for an outcome, which offers its other side. */
  private trade(game = this.chance.pick(this.games), more = {}) {
    return this.control('/orders', {
      player_id: this.chance.pick(this.crowd).player_id,
      order_context_hash: this.chance.pick(game.outcomes).order_context_hash,
      price: this.chance.between(20, 75) / 100,
      amount: this.chance.between(2, 30),
      ...more,
    })
  }

  /** Gives the player a position, if they can pay for it. */
  private async sellTo({ player_id }: TestPlayer) {
    const game = this.chance.pick(this.games)
    const winner = game.outcomes.filter(({ market }) => market === 'Winner')
    const [away, home] = winner.map(({ order_context_hash }) => order_context_hash)
    await this.trade(game, { player_id, order_context_hash: away, price: 0.5, amount: 5 })
    await this.trade(game, { order_context_hash: home, price: 0.5, amount: 50 })
  }

  private offerParlay() {
    const [first, second] = this.games.slice(-2)
    const legs = [first, second].map(game => ({ ...game?.outcomes[1], odds: 100 }))
    return this.say('POST', '/markets/v2/parlays/parlay/create', {
      offer_side: this.chance.pick(['maker', 'taker']),
      offer_amt: 60,
      name: `Both of ${this.chance.between(100, 999)}`,
      legs,
      market_type: 'FOR_MONEY',
      location: { latitude: 39.74, longitude: -104.99 },
    }).catch(() => 'One of its games may have begun.')
  }

  private challenge() {
    return this.trade(this.chance.pick(this.games), { h2h_id: this.someone().player_id })
  }

  private playOn() {
    return this.control(`/games/${this.chance.pick(this.games).contest_id}`, {
      status: 'live',
      away_score: this.chance.between(0, 40),
      home_score: this.chance.between(0, 40),
    })
  }

  private async finish() {
    const game = this.chance.pick(this.games)
    if (this.games.length > 3) this.games = this.games.filter(each => each !== game)
    await this.control(`/games/${game.contest_id}`, { status: 'final', settle: true })
  }

  private async openContest(kind: string) {
    const isAuction = kind === 'calcutta'
    // Who isn't in before an auction begins can only watch it.
    const early = isAuction ? this.wanderers.slice(0, 2).map(({ player_id }) => player_id) : []
    const players = this.chance.happens(0.5) ? [this.chance.pick(this.crowd).player_id] : []
    const contest = await this.controls.control<Omit<Contest, 'kind'>>('/contests', {
      engagement_type: kind,
      title: `${kind} ${this.chance.between(100, 999)}`,
      // Some are run by those who wander.
      ...(this.chance.happens(0.3) && { player_id: this.someone().player_id }),
      players: [...players, ...early],
      ...DETAILS[kind],
    })
    if (isAuction) {
      await this.control(`/contests/${encodeURIComponent(contest.engagement_key)}`, {
        move: 'start',
      })
    }
    // Of the older ones, everybody has seen enough.
    this.contests = [...this.contests.slice(-20), { ...contest, kind }]
  }

  /** Of each kind the latest one stays as it began. */
  private moveContest() {
    const older = this.contests.filter(
      contest => contest !== this.contests.findLast(({ kind }) => kind === contest.kind),
    )
    const { engagement_key } = this.chance.pick(older)
    const move = this.chance.pick([
      'lock',
      'settle',
      'play_round',
      'score',
      'start',
      'close',
      'open_question',
    ])
    return this.control(`/contests/${encodeURIComponent(engagement_key)}`, { move })
  }

  private follow() {
    // Whoever wanders may have blocked them.
    return this.say('PUT', `/social/v2/social/graph/follow/${this.someone().player_id}`)
  }

  private comment() {
    const { engagement_key } = this.chance.pick(this.contests)
    const body = this.chance.pick(['Good luck everybody', 'Nobody beats me here', '🏈🏈🏈'])
    return this.say(
      'POST',
      `/social/v2/social/threads/engagement/${encodeURIComponent(engagement_key)}/comments`,
      { body },
    ).catch(refusal => this.refusals.add(String(refusal)))
  }

  private tell() {
    return this.control('/notifications', {
      player_id: this.someone().player_id,
      title: 'A word from the exchange',
      body: 'Something is going on.',
      category: 'contests.activity',
    })
  }

  /** What somebody else's app would send. */
  private async say(method: string, path: string, body?: object) {
    const { access_token, player_id } = this.chance.pick(this.crowd)
    const response = await fetch(this.origin + path, {
      method,
      headers: {
        ...(body && { 'content-type': 'application/json' }),
        authorization: `Bearer ${access_token}`,
        'x-api-key': 'test',
        distinctid: player_id,
        sessionid: player_id,
      },
      body: JSON.stringify(body),
    })
    if (!response.ok) throw new Error(`${method} ${path}: ${await response.text()}`)
  }
}
