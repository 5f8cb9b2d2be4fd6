/*
 * Plays squares boards through the service's endpoints and checks the players' cash, refusals and
 * messages afterwards. `newBoard` opens a board with an organiser and two more players, who start
 * with $100 each, and returns functions that act for any of them. Tests name squares by their
 * index on the board and send amounts in dollars, whereas the ledger and the contest results count
 * cents. Each test gets a service of its own, and moves that service's clock where an outcome
 * depends on time passing.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'
import { requireEngagement } from '../core/organising'
import { resultsOf } from '../core/results'
import { contestTesting, type TestPlayer } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/**
 * `service` is still unassigned when this line runs and is replaced before each test, so the
 * helpers get a function that reads it at the time of the call.
 */
const { newPlayer, newContest } = contestTesting(() => service)

/**
 * `given` is spread last, so a test can replace the price of $2 as well as add options.
 */
async function newBoard(given: object = {}) {
  const [organiser, ann, ben] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const { player_id } = organiser
  const board = await newContest('squares', { player_id, square_price: 2, ...given })
  const { engagement_key, engagement_id: board_id } = board
  const answerTo = async (player: TestPlayer, path: string, body: object) => {
    const answer = await player.send(path, body)
    // A refusal has a message and a success has none, so one comparison covers both: 200, or the
    // exact reason.
    return answer.body.message ?? answer.status
  }
  // The order of this list defines the indexes that the tests use, and later reads of
  // `detail.squares` are expected to keep it.
  const ids: string[] = (await board.read()).detail.squares.map(
    (square: { square_v2_id: string }) => square.square_v2_id,
  )
  return {
    ...board,
    organiser,
    ann,
    ben,
    ids,
    buy: (player: TestPlayer, ...basket: [index: number, amount: number][]) =>
      answerTo(player, '/engagements/squares/buy', {
        engagement_key,
        player_squares: basket.map(([index, amount]) => ({ square_v2_id: ids[index], amount })),
      }),
    bid: (player: TestPlayer, ...basket: [index: number, amount: number][]) =>
      answerTo(player, '/engagements/squares/bid', {
        engagement_key,
        bids: basket.map(([index, amount]) => ({ square_v2_id: ids[index], amount })),
      }),
    offer: (player: TestPlayer, offer_type: 'ask' | 'bid', index: number, amount: number) =>
      answerTo(player, '/squares/offer', {
        board_id,
        square_v2_id: ids[index],
        offer_type,
        amount,
      }),
    close: (player: TestPlayer) => answerTo(player, '/squares/close-auction', { board_id }),
    answerTo,
  }
}

const inboxOf = async ({ token }: TestPlayer) => {
  const { body } = await service.call('/players/v2/notifications', { token })
  return body.notifications.map((each: { body: string }) => each.body)
}

test('a live auction refunds outbid players at once, and accepts a basket whole or not at all', async () => {
  const { ann, ben, buy, read, ids } = await newBoard()
  expect(await buy(ann, [0, 2], [1, 5])).toBe(200)
  expect(ann.cash()).toBe(93)
  const tooSlow = 'Somebody was faster. Look at the prices again.'
  // The bid on square 0 is one cent short, so square 2 isn't bought either, although it is free.
  // At $2.50 the whole basket goes through: ben pays 2 + 2.50 and has 95.50 left, and ann gets her
  // $2 back, which makes 95.
  expect(await buy(ben, [2, 2], [0, 2.49])).toBe(tooSlow)
  expect(await buy(ben, [2, 2], [0, 2.5])).toBe(200)
  expect([ann.cash(), ben.cash()]).toEqual([95, 95.5])
  const news = 'You were outbid. What you had bid is back in your balance.'
  expect(await inboxOf(ann)).toEqual([news])
  expect(await buy(ben, [0, 9])).toBe('You hold that square already.')
  expect(await buy(ben, [3, 2], [3, 2])).toBe('A square can be in the basket only once.')
  // Ben holds two squares, so 49 more would make 51, one more than half of the 100.
  const many = Array.from({ length: 49 }, (_, index): [number, number] => [index + 10, 2])
  expect(await buy(ben, ...many)).toMatch('more than half the board')

  const { engagement, detail } = await read(ann.token)
  // The pot is what the current holders paid: 5 + 2 + 2.50. Ann's refunded $2 is no longer in it,
  // but she still counts as a participant through square 1.
  expect(engagement).toMatchObject({ participant_count: 2, pot: 9.5 })
  expect(detail).toMatchObject({ squares_sold: 3, digits_assigned: false, auction_open: true })
  expect(detail.my_holdings).toEqual([{ square_v2_id: ids[0], ended_reason: 'outbid' }])
})

test.each(['live', 'silent'])(
  'a full %s auction refuses new players, but not players who were outbid',
  async auction_type => {
    const board = await newBoard({ auction_type, max_players: 2, secondary_market: true })
    const { organiser, ann, ben, buy, bid, offer, close, read, answerTo } = board
    // In a live auction ann loses square 0 as soon as ben bids more. With sealed bids she doesn't
    // know yet that she will lose it. In both cases she keeps her place, so the organiser would be
    // a third player and is refused.
    const take = auction_type === 'live' ? buy : bid
    expect(await take(ann, [0, 2])).toBe(200)
    expect(await take(ben, [0, 3])).toBe(200)
    expect(await take(organiser, [1, 2])).toBe('This contest is full.')
    expect(await take(ann, [1, 2])).toBe(200)

    // A full board still admits a player who buys a square from its holder.
    await close(organiser)
    expect(await offer(ben, 'ask', 0, 4)).toBe(200)
    const [{ squares_offer_v2_id: offer_id }] = (await read()).detail.offers
    expect(await answerTo(organiser, '/squares/offer/accept', { offer_id })).toBe(200)
    // The organiser pays $4 for the square. Ben had paid 3 and receives 4, so he ends at 101.
    expect([organiser.cash(), ben.cash()]).toEqual([96, 101])
  },
)

test('a player who withdraws all sealed bids makes room for another player', async () => {
  const board = await newBoard({ auction_type: 'silent', max_players: 2 })
  const { organiser, ann, ben, bid, read, answerTo, engagement_key } = board
  expect(await bid(organiser, [5, 2])).toBe(200)
  expect(await bid(ann, [0, 2], [1, 2])).toBe(200)
  const { my_bids } = (await read(ann.token)).detail
  for (const { squares_bid_v2_id } of my_bids) {
    // A place becomes free only with the last bid. Ann has two, so ben is refused in both rounds
    // of the loop, the second time while one bid is left.
    expect(await bid(ben, [0, 2])).toBe('This contest is full.')
    const withdrawal = { engagement_key, squares_bid_v2_id }
    expect(await answerTo(ann, '/engagements/squares/bid/withdraw', withdrawal)).toBe(200)
  }
  expect(await bid(ben, [0, 2])).toBe(200)
})

test('an offer to sell a square ends when its holder is outbid', async () => {
  // With `digits_assigned`, squares can be traded while the auction is still open. Without it, the
  // offer below would be refused and no square could be both on offer and outbid.
  const board = await newBoard({ digits_assigned: true, secondary_market: true })
  const { ann, ben, buy, offer, read } = board
  expect(await buy(ann, [0, 2])).toBe(200)
  expect(await offer(ann, 'ask', 0, 5)).toBe(200)
  expect((await read()).detail.offers).toHaveLength(1)
  expect(await buy(ben, [0, 3])).toBe(200)
  expect((await read()).detail.offers).toEqual([])
})

test('a player who bought a square from another player can’t be outbid', async () => {
  const board = await newBoard({ digits_assigned: true, secondary_market: true })
  const { organiser, ann, ben, buy, offer, read, answerTo } = board
  expect(await buy(ann, [0, 2])).toBe(200)
  // This square makes the sale possible. Without it, ben would end up with every square that is
  // sold, and such a purchase is refused.
  expect(await buy(organiser, [1, 2])).toBe(200)
  expect(await offer(ann, 'ask', 0, 9)).toBe(200)
  const [{ squares_offer_v2_id: offer_id }] = (await read()).detail.offers
  expect(await answerTo(ben, '/squares/offer/accept', { offer_id })).toBe(200)
  // $2.50 would be enough to outbid the $2 paid at auction, so the refusal comes from the resale
  // alone. Ann has 100 - 2 + 9 = 107.
  expect(await buy(ann, [0, 2.5])).toBe('That square has been resold.')
  expect([ann.cash(), ben.cash()]).toEqual([107, 91])
})

test('raising a sealed bid reserves only the difference, and losing bids are refunded', async () => {
  const board = await newBoard({ auction_type: 'silent' })
  const { organiser, ann, ben, ids, bid, close, read, answerTo, engagement_key } = board
  expect(await bid(ann, [0, 5], [1, 3])).toBe(200)
  // Ann had reserved 5 + 3. Raising 5 to 8 takes $3 more, so 89 is left, not 81.
  expect(await bid(ann, [0, 8])).toBe(200)
  expect(ann.cash()).toBe(89)
  expect(await bid(ann, [0, 7])).toBe('A sealed bid can’t be lowered.')
  await bid(ben, [0, 8], [1, 4])
  const sealed = (await read(ben.token)).detail
  // Reserved money isn't in the pot until the auction closes, and the squares count as unsold.
  expect(sealed).toMatchObject({ squares_sold: 0, pot: 0 })
  // A raise replaces the earlier bid. Square 0 therefore has two bids, one from each player, and
  // not three.
  expect(ids.slice(0, 3).map(id => sealed.bid_counts[id])).toEqual([2, 2, 0])
  expect(sealed.my_bids).toHaveLength(2)

  const [{ squares_bid_v2_id }] = (await read(ann.token)).detail.my_bids
  const withdrawal = { engagement_key, squares_bid_v2_id }
  // Ben uses the id of ann's bid. It has to stay in place, because ann wins with it below.
  expect(await answerTo(ben, '/engagements/squares/bid/withdraw', withdrawal)).toMatch('gone')
  expect(await close(ann)).toBe('Only the organizer of this contest can do that.')
  expect(await close(organiser)).toBe(200)
  // Both have bid $8 for the first square. The earlier bid wins.
  expect([ann.cash(), ben.cash()]).toEqual([92, 96])
  expect(await inboxOf(ann)).toEqual([
    'The auction is over. Squares you won: 1 of 2. What you bid for the others is back.',
  ])
  // Only winning bids form the pot: ann's 8 and ben's 4. Her losing 3 and his losing 8 went back.
  expect((await read()).engagement).toMatchObject({ status: 'locked', pot: 12 })
})

test('each period pays the holder of the winning square, or refunds its share if nobody holds it', async () => {
  // The game must exist before a board can name it, and its id is needed again at the end to
  // finish it. The function creates both and returns them together.
  const { event_id, ...board } = await (async () => {
    const { body } = await service.call('/control/games', { body: {} })
    return {
      event_id: body.contest_id,
      ...(await newBoard({ event_id: body.contest_id, secondary_market: true })),
    }
  })()
  const { organiser, ann, ben, buy, offer, close, read, move, answerTo, ids } = board
  // Ann pays 39 × 2 = 78 and ben pays 2, which makes a pot of $80 and a share of $20 for each of
  // the four periods.
  await buy(ann, ...ids.slice(0, 39).map((_, index): [number, number] => [index, 2]))
  await buy(ben, [39, 2])
  expect(await offer(ann, 'ask', 0, 5)).toBe('This board isn’t trading now.')
  await close(organiser)
  const { squares, payout_rules } = (await read()).detail
  expect(payout_rules).toHaveLength(4)
  // The last digits of the scores choose the square. Adding 10 and 20 makes sure that the tens are
  // ignored: a `score_x` of 3 becomes a home score of 13.
  const score = ({ score_x, score_y }: { score_x: number; score_y: number }) => ({
    home_score: 10 + score_x,
    away_score: 20 + score_y,
  })
  await move('score', score(squares[0]))
  // Ann had 22 left after buying. Her winnings are the share of $20 less a fee of $1.
  expect(ann.cash()).toBe(22 + 19)
  // Nobody bought square 99, so this period pays nothing yet. Its share is kept until the game has
  // ended.
  await move('score', score(squares[99]))
  expect(ann.cash()).toBe(41)

  expect(await offer(ben, 'ask', 0, 4)).toBe('That square isn’t yours to sell.')
  expect(await offer(ben, 'bid', 0, 4)).toBe(200)
  expect(await offer(ben, 'bid', 2, 4)).toBe(200)
  expect(await offer(ben, 'bid', 0, 5)).toBe('You have an offer on this square already.')
  const [{ squares_offer_v2_id: offer_id }] = (await read()).detail.offers
  expect(await answerTo(organiser, '/squares/offer/accept', { offer_id })).toMatch('isn’t yours')
  // Only the player who made an offer can cancel it. The attempt leaves the offer open, as the
  // next line proves by accepting it.
  expect(await answerTo(ann, '/squares/offer/cancel', { offer_id })).toBe('That offer is gone.')
  expect(await answerTo(ann, '/squares/offer/accept', { offer_id })).toBe(200)
  // Only the accepted bid costs ben money. His bid of $4 on square 2 is still open but reserves
  // nothing, otherwise he would have 90.
  expect([ann.cash(), ben.cash()]).toEqual([45, 94])
  // The same square wins again, but this time it pays ben, who holds it now.
  await move('score', score(squares[0]))
  await service.call(`/control/games/${event_id}`, {
    body: { status: 'final', ...score(squares[1]), settle: true },
  })
  // Ann's 38 squares cost 76 of the 80, so she gets $19 of the unclaimed 20: 45 + 19 for the last
  // period + 19 = 83. Ben's two squares count as $4, because the resold one keeps its auction
  // price of $2: 94 + 19 + 1 = 114.
  service.world.clock.advance(60_000)
  // Nobody won the second period. Its $20 are refunded without a fee, in proportion to what the squares cost.
  expect([ann.cash(), ben.cash()]).toEqual([83, 114])
  const back = '$19.00 that nobody won came back to you.'
  expect((await inboxOf(ann))[0]).toMatch(back)
  const contest = requireEngagement(service.world, board.engagement_key)
  // These are net results in cents, resale included. Ann: -78 + 4 + 19 + 19 + 19 = -17. Ben: -2 -
  // 4 + 19 + 1 = 14.
  expect(resultsOf(service.world, contest, ann.player_id).map(({ cents }) => cents)).toEqual([
    -17_00, 14_00,
  ])
  const historyOf = async ({ token }: TestPlayer) => {
    const { body } = await service.call('/payments/v1/orders/me', { token })
    return body.item_orders.map(
      (order: { description: string; total_amount: number }) =>
        `${order.description} $${order.total_amount}`,
    )
  }
  // Orders are listed from newest to oldest, and the 39 squares bought in one basket make a single
  // order.
  expect(await historyOf(ann)).toEqual([
    'Returned from Friendly contest $19',
    'Won: Friendly contest $19',
    'Square sold: Friendly contest $4',
    'Won: Friendly contest $19',
    'Paid into Friendly contest $78',
  ])
  expect(await historyOf(ben)).toEqual([
    'Returned from Friendly contest $1',
    'Won: Friendly contest $19',
    'Square bought: Friendly contest $4',
    'Paid into Friendly contest $2',
  ])

  const { engagement, detail } = await read()
  // A fee was only taken for the three periods that somebody won.
  expect(engagement).toMatchObject({ status: 'settled', participant_count: 2, prize_pool: 77 })
  expect(detail.results.map(({ payout }: { payout: number }) => payout)).toEqual([19, 0, 19, 19])
  // A resale changes the last trade price but not the purchase price, on which refunds are based.
  expect(detail.squares[0]).toMatchObject({ purchase_price: 2, last_trade_price: 4 })
  expect(detail.offers).toEqual([])
})

test('a pot that nobody won is refunded in full, and equally to equal holders', async () => {
  const { organiser, ann, ben, buy, close, read, move } = await newBoard()
  for (const [player, first] of [
    [ann, 0],
    [ben, 20],
  ] as const) {
    // Twenty squares at $2.50 cost each player $50, so the pot is $100.
    const places = Array.from({ length: 20 }, (_, index) => first + index)
    expect(await buy(player, ...places.map((index): [number, number] => [index, 2.5]))).toBe(200)
  }
  await close(organiser)
  // Square 99 is unsold and wins all four periods. Each period returns $25, or 12.50 to each
  // player, and four times that restores the 50 they spent.
  const { score_x: home_score, score_y: away_score } = (await read()).detail.squares[99]
  for (let period = 1; period <= 4; period++) await move('score', { home_score, away_score })
  expect([ann.cash(), ben.cash()]).toEqual([100, 100])
})

test('players without a verified identity or with half the board can’t buy a resold square', async () => {
  const { organiser, ann, ben, buy, offer, close, read, answerTo } = await newBoard({
    secondary_market: true,
  })
  // Exactly half the board is allowed. One square more isn't, whether it is bid for or bought from
  // an offer.
  const half = Array.from({ length: 50 }, (_, index): [number, number] => [index, 2])
  expect(await buy(ann, ...half)).toBe(200)
  expect(await buy(ben, [50, 2])).toBe(200)
  await close(organiser)
  const stranger = await newPlayer({ verified: false })
  // A player can get a resold square by posting a bid or by accepting an offer to sell, so both
  // ways need the checks on identity and on half the board.
  expect(await offer(stranger, 'bid', 50, 1)).toMatch('identity')
  expect(await offer(ann, 'bid', 50, 1)).toMatch('half the board')

  expect(await offer(ben, 'ask', 50, 1)).toBe(200)
  const [{ squares_offer_v2_id: offer_id }] = (await read()).detail.offers
  const accept = (player: TestPlayer) => answerTo(player, '/squares/offer/accept', { offer_id })
  expect(await accept(stranger)).toMatch('identity')
  expect(await accept(ann)).toMatch('half the board')
  // Ben has still only paid his $2, so neither refused purchase moved money to him.
  expect(ben.cash()).toBe(98)
})

test('an offer for a square is hidden from others when its player can’t pay for it any more', async () => {
  const { organiser, ann, ben, buy, offer, close, read } = await newBoard({
    secondary_market: true,
  })
  expect(await buy(ann, [0, 2])).toBe(200)
  expect(await buy(organiser, [1, 2])).toBe(200)
  await close(organiser)
  expect(await offer(ben, 'bid', 0, 19)).toBe(200)
  const visibleOfferCounts = async () =>
    [(await read(ann.token)).detail, (await read(ben.token)).detail].map(
      ({ offers }) => offers.length,
    )
  expect(await visibleOfferCounts()).toEqual([1, 1])
  // This leaves ben with $10, which is less than his bid of $19. The ledger is changed directly,
  // so no contest code hears of it, and the offer has to be compared with the balance when the
  // board is read.
  service.world.ledger.move(purseOf(ben.player_id, 'cash'), 'outside', 90_00, 'Withdrawal')
  // Ann no longer sees the bid. Ben still does, because it is his own.
  expect(await visibleOfferCounts()).toEqual([0, 1])
})

test('the last period pays by the score at settlement, and nobody can resell squares after the game', async () => {
  const { body: game } = await service.call('/control/games', { body: {} })
  const { organiser, ann, ben, buy, offer, close, read, answerTo } = await newBoard({
    event_id: game.contest_id,
    secondary_market: true,
    payout_frequency: 1,
  })
  expect(await buy(ann, [0, 20])).toBe(200)
  expect(await buy(ben, [1, 2])).toBe(200)
  expect(await buy(organiser, [2, 2])).toBe(200)
  await close(organiser)
  expect(await offer(ann, 'ask', 0, 3)).toBe(200)
  const { squares, offers } = (await read()).detail
  const [{ score_x: home_score, score_y: away_score }] = squares
  const move = (body: object) => service.call(`/control/games/${game.contest_id}`, { body })
  // Ben holds this square, so a payout by the first final score would go to him instead of ann.
  const wrong = squares[1]
  // The game is final but not settled. That is enough to stop trading, but not to pay the last
  // period.
  await move({ status: 'final', home_score: wrong.score_x, away_score: wrong.score_y })
  service.world.clock.advance(60_000)
  const offer_id = offers[0].squares_offer_v2_id
  const answer = await answerTo(ben, '/squares/offer/accept', { offer_id })
  expect([answer, ann.cash(), ben.cash()]).toEqual(['This board isn’t trading now.', 80, 98])
  // The score at settlement differs from the first final score and decides the winner. Ann's 80
  // grows by the single payout of 20 + 2 + 2 = 24.
  await move({ home_score, away_score, settle: true })
  expect([ann.cash(), ben.cash()]).toEqual([104, 98])
})

test('a player can’t buy the last square that somebody else holds', async () => {
  const { organiser, ann, ben, buy, offer, close, read, answerTo } = await newBoard({
    secondary_market: true,
  })
  expect(await buy(ann, [0, 2])).toBe(200)
  expect(await buy(ben, [1, 2], [2, 2])).toBe(200)
  await close(organiser)
  for (const index of [1, 2]) expect(await offer(ben, 'ask', index, 5)).toBe(200)
  const [first, last] = (await read()).detail.offers
  const accept = ({ squares_offer_v2_id: offer_id }: { squares_offer_v2_id: string }) =>
    answerTo(ann, '/squares/offer/accept', { offer_id })
  // Ann may buy this square because ben still holds another one.
  expect(await accept(first)).toBe(200)
  // Buying this one too would leave ann as the only holder. She has paid 2 + 5, so 93 remains.
  expect(await accept(last)).toMatch('nobody left to play against')
  expect(ann.cash()).toBe(93)
})

test('a cancelled board refunds a resold square in cash, even if promotional funds first paid for it', async () => {
  const { organiser, ben, buy, offer, close, read, answerTo, move, ids, engagement_key } =
    await newBoard({ secondary_market: true })
  // Paying the $2 from promotional funds leaves ann's $100 in cash untouched, so the sale for $4
  // brings her to 104.
  const ann = await newPlayer({ promo: 10 })
  const wanted = { player_squares: [{ square_v2_id: ids[0], amount: 2 }], promo_balance: true }
  const path = '/engagements/squares/buy'
  expect(await answerTo(ann, path, { engagement_key, ...wanted })).toBe(200)
  expect(await buy(ben, [1, 2])).toBe(200)
  expect(await buy(organiser, [2, 2])).toBe(200)
  await close(organiser)
  expect(await offer(ann, 'ask', 0, 4)).toBe(200)
  const [{ squares_offer_v2_id: offer_id }] = (await read()).detail.offers
  expect(await answerTo(ben, '/squares/offer/accept', { offer_id })).toBe(200)
  expect([ann.cash(), ben.cash()]).toEqual([104, 94])
  expect(await inboxOf(ann)).toEqual(['Your square was sold for $4.00.'])
  await move('cancel')
  // Ben gets back $2 for his own square and $2 for the resold one, which is what the pot received
  // for it and not the $4 that he paid ann. She keeps the proceeds of the sale.
  expect([ann.cash(), ben.cash()]).toEqual([104, 98])
})

test('clients that watch a squares board get its new holders and its cancellation', async () => {
  const { ann, ids, buy, move, engagement_key } = await newBoard()
  const { outbox } = service.world
  // Anything still waiting from the creation of the board is sent before `deliver` is replaced, so
  // it doesn't show up among the recorded pushes.
  outbox.flush()
  const pushes: unknown[] = []
  outbox.deliver = push => {
    if (!('room' in push) || push.room !== `board:${engagement_key}`) return
    // A frame can be a function that builds the content on delivery. Calling it here records what
    // a client would get at that moment.
    pushes.push(typeof push.frame === 'function' ? push.frame() : push.frame)
  }
  const [square_v2_id] = ids
  await buy(ann, [0, 60])
  await move('cancel')
  outbox.flush()
  // The first push holds just the square that changed. In the second, the square has to appear
  // without an owner, because an entry with more fields wouldn't match.
  expect(pushes).toEqual([
    expect.objectContaining({
      status: 'open',
      squares: [{ square_v2_id, owner_player_id: ann.player_id, purchase_price: 60 }],
    }),
    expect.objectContaining({
      status: 'cancelled',
      squares: expect.arrayContaining([{ square_v2_id }]),
    }),
  ])
})

test('a squares board refunds everything when its game is postponed', async () => {
  const { body } = await service.call('/control/games', { body: {} })
  const { organiser, ann, ben, buy, close, read } = await newBoard({ event_id: body.contest_id })
  await buy(ann, [0, 30])
  await buy(ben, [1, 30])
  await close(organiser)
  // The auction is closed and the squares are paid for, yet no period has been paid, so the board
  // is cancelled and the full price comes back.
  await service.call(`/control/games/${body.contest_id}`, { body: { status: 'postponed' } })
  service.world.clock.advance(60_000)
  expect(ann.cash()).toBe(100)
  expect((await read()).engagement.status).toBe('cancelled')
})

test('an abandoned game refunds the rest of the pot to the balances that paid for the squares', async () => {
  const { body } = await service.call('/control/games', { body: {} })
  const board = await newBoard({ event_id: body.contest_id, payout_frequency: 2 })
  const { organiser, ben, buy, close, read, move, answerTo, ids, engagement_key } = board
  // This ann replaces the one from `newBoard`. She has $15 in promotional funds besides the usual
  // $100 in cash.
  const ann = await newPlayer({ promo: 15 })
  await buy(ann, [0, 15])
  const wanted = { player_squares: [{ square_v2_id: ids[2], amount: 15 }], promo_balance: true }
  await answerTo(ann, '/engagements/squares/buy', { engagement_key, ...wanted })
  await buy(ben, [1, 10])
  await close(organiser)
  const [first] = (await read()).detail.squares
  // Ann holds the first square, so one of the two periods is paid before the game is called off:
  // $20 of the pot of 15 + 15 + 10.
  await move('score', { home_score: first.score_x, away_score: first.score_y })
  await service.call(`/control/games/${body.contest_id}`, { body: { status: 'postponed' } })
  service.world.clock.advance(60_000)
  // The other $20 is half of the pot, so each purchase gets half of its price back. Ann's cash
  // grows by 7.50 for the square she paid for in cash. The 7.50 for the other square isn't cash,
  // because promotional funds paid for it. Ben gets 5 of his 10.
  expect([ann.cash(), ben.cash()]).toEqual([85 + 20 + 7.5, 90 + 5])
  expect((await inboxOf(ben))[0]).toMatch(/^The game was called off\. .*\$5\.00 that nobody won/)
})
