const HEADERS = { 'x-api-key': 'bench', distinctid: 'bench', sessionid: 'bench' }

/** Receives the same pushes as the page and counts them, because counting them in the page would slow it down. */
export async function watchBoard(service, league) {
  const query = new URLSearchParams({ league_id: league, limit: 100 })
  const board = await fetch(`${service}/markets/v2/markets/available?${query}`, {
    headers: HEADERS,
  })
  const { contests } = await board.json()
  const prices = new Map(contests.flatMap(pricesIn))
  const counted = { outcomes: prices.size, pushes: 0, changes: 0 }

  // Imported here, because the packages may not be installed when this module loads.
  const { default: WebSocket } = await import('ws')
  const socket = new WebSocket(service.replace('http', 'ws'))
  await new Promise(resolve => socket.once('open', resolve))
  for (const { contest_id } of contests) {
    socket.send(JSON.stringify({ type: 'JOIN_CONTEST', contest_id }))
  }
  socket.on('message', data => {
    const { contest } = JSON.parse(data)
    counted.pushes += 1
    for (const [outcome, price] of pricesIn(contest)) {
      if (prices.get(outcome) !== price) counted.changes += 1
      prices.set(outcome, price)
    }
  })
  return counted
}

function pricesIn({ contest_id, markets }) {
  return markets.flatMap(({ market_id, sides }) =>
    sides.map(({ side, side_id, best_price }) => [
      [contest_id, market_id, side, side_id].join(),
      best_price,
    ]),
  )
}
