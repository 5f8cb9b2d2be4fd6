/**
 * The fields of every response that the app reads, and of every push. A "?" marks a field that the services
 * may leave out. The app ignores the responses of all other endpoints.
 */
export type Shape = { [field: string]: true | Shape }

/**
 * Describes an object: the names of its plain fields, then the fields that hold objects or lists of
 * objects. The field "*" stands for all keys of an object whose keys are data, such as ids.
 */
function record(fields: string, records: Shape = {}): Shape {
  // Splitting at single spaces turns an empty list or a doubled space into empty names, so
  // `filter(Boolean)` drops them: `record('')` has no plain fields, and `record('url')` gives `{
  // url: true }`. A question mark stays part of the key, so code that looks up `image` also has to
  // try `image?`. The `records` are spread last and win if a name is in both arguments.
  const plain = fields.split(' ').filter(Boolean)
  return { ...Object.fromEntries(plain.map(field => [field, true as const])), ...records }
}

/**
 * Players, teams, contests and squares teams share this object, so a field added here counts for
 * all of them. Shapes that list `image?` among their plain fields don't use it and describe
 * nothing inside the picture.
 */
const IMAGE = record('url')
const PLAYER = record('player_id first_name? last_name? username profile_pic? show_name?', {
  'image?': IMAGE,
})
/**
 * Read from the balance endpoint as `player_balance` and from the `V2_BALANCE_UPDATE` push as
 * `balance`, so a field that one of them lacks needs a question mark here.
 */
const BALANCE = record('balance promo_balance free_market_balance')

// Orders and positions.
const OPPONENT = record('player_id username')
/**
 * The space that ends the first string matters: without it the halves would join into one name,
 * `event_id?event_type?`, and both fields would be lost. Lists split over several lines further
 * down depend on such a space too.
 */
const CHALLENGE = record(
  'order_id order_context_hash title? status amount price market_type expire_datetime? event_id? ' +
    'event_type? direction',
  { opponent: OPPONENT },
)
/**
 * A portfolio entry keeps resting buys and sells in separate fields of this one shape. Closed buy
 * orders don't use it: only their `order_id` is read.
 */
const RESTING_ORDER = record('order_id price open_amt called_amt order_type h2h h2h_id')
/**
 * Order, challenge, parlay and history responses and the portfolio push all embed this shape, so a
 * field that one of them may omit has to be marked here for all. The name `legs` occurs twice:
 * beside `parlay` it is an object keyed by data, while inside `parlay` it is a plain field. The
 * constant has to stay below `CHALLENGE` and `RESTING_ORDER`, because it is built while the module
 * loads, and reading a later `const` throws.
 */
const PORTFOLIO_ENTRY = record(
  'order_context_hash title side event_id event_type market_id market_type position position_price ' +
    'contracts invested potential_winnings cash_from_sales settled_at net_winnings winnings result_ind',
  {
    resting_buy_orders: RESTING_ORDER,
    resting_sell_orders: RESTING_ORDER,
    closed_buy_orders: record('order_id'),
    positions: record('position_id order_id position price challenger'),
    h2h_challenges: CHALLENGE,
    parlay: record(
      'parlay_id status legs offer_side offer_amt potential_winnings market_type open_amt',
    ),
    legs: { '*': record('order_context_hash title result_ind') },
    parlay_positions: record('stake side'),
  },
)
/**
 * The keys of a portfolio are data, so `*` gives the shape of the entry under each key. The
 * history endpoint uses `PORTFOLIO_ENTRY` directly under `entries`, because its entries aren't
 * keyed.
 */
const PORTFOLIO: Shape = { '*': PORTFOLIO_ENTRY }
/**
 * Placing and selling answer alike. `error` and `message` have no question mark, so they count as
 * present in a successful answer too. The order ids lie in `order_context`, outside the entry.
 */
const PLACEMENT_RESULT = record('placement_status error message order_context_hash', {
  portfolio_entry: PORTFOLIO_ENTRY,
  order_context: record('order_ids'),
})
/**
 * Cancelling an order and accepting or declining a challenge each change a single entry and answer
 * with this. Cancelling in bulk can change several, so it answers with a keyed `PORTFOLIO`
 * instead.
 */
const CHANGED_ENTRY = record('order_context_hash', { portfolio_entry: PORTFOLIO_ENTRY })
const CHALLENGES: Shape = { h2h_challenges: CHALLENGE }
/**
 * Here `image?` is a plain field and `abbr?` may be missing, while a `TEAM` nests the picture's
 * `url` and requires `abbr`. The two shapes can't stand in for each other.
 */
const ACTIVITY_SIDE = record('name image? abbr? score')
const ORDER_EVENT = record('id kind type? order_id amount price contracts title detail? at timing')
/**
 * The bare `true` at the end makes the annotation necessary: without it TypeScript would infer
 * `boolean`, which a `Shape` doesn't accept. `record` solves the same problem with `as const`. The
 * mark on `contest?` covers the whole record: if a contest is there, both sides are expected.
 */
const ORDER_ACTIVITY: Shape = {
  order: record(
    'order_id order_type h2h h2h_id status cancel_type price initial_amt called_amt open_amt ' +
      'expire_datetime title market_description market_type probability',
    { positions: record('result_ind stake winnings') },
  ),
  entry: PORTFOLIO_ENTRY,
  activity: ORDER_EVENT,
  'contest?': record('contest_id contest_type title status scheduled_datetime', {
    away: ACTIVITY_SIDE,
    home: ACTIVITY_SIDE,
  }),
  'requested_order_id?': true,
}

// Parlays.
const PARLAY_RESPONSE: Shape = {
  parlay: record('parlay_id status legs offer_side offer_amt potential_winnings market_type'),
  portfolio_entry: PORTFOLIO_ENTRY,
}
/**
 * The legs are nested here, with an id and a title, whereas the `parlay` in a `PARLAY_RESPONSE`
 * has `legs` as a plain field. An offer may come without a maker, but a maker has both of its
 * fields.
 */
const PARLAY_OFFER = record(
  'parlay_id name? leg_count market_type your_side action your_probability their_odds ' +
    'your_max_stake your_max_win',
  { legs: record('order_id title'), 'maker?': record('username image') },
)
const PARLAY_ACTIVITY: Shape = {
  parlay: record('parlay_id name? leg_count status market_type open_amt'),
  legs: record('order_id title settled result_ind'),
  positions: record(
    'parlay_position_id side probability stake potential_winnings result_ind commission? net_winnings',
  ),
  activity: record('id kind title detail? at timing'),
  'totals?': record('staked potential_winnings net_winnings'),
}

// Boards and prices.
const QUOTE = record('order_context_hash best_price best_bid')
/**
 * Goes from contest to market to side to liquidity. The board's response and the
 * `V2_CONTEST_UPDATE` push share it. A field has to be added at the level where it is sent, since
 * a plain `true` further out describes nothing beneath it.
 */
const BOARD_CONTEST = record(
  'contest_id contest_type title scheduled_datetime league_id liquidity volume',
  {
    parent: record('contest_id title'),
    participants: record('id name image? type'),
    athletes: record('athlete_id name position image? team_id jersey_number?'),
    markets: record(
      'market_id level description is_spread_market supported_positions liquidity volume',
      {
        sides: record('side side_type side_id best_price liquidity', {
          // The app can compute a missing hash from the other fields.
          liquidities: record('variable price available order_context_hash?'),
        }),
      },
    ),
  },
)
const BOOK_LEVEL = record('price size')
/**
 * A market from the list of all markets, which names its sides in `side_options`. Markets on the
 * board have a separate record inside `BOARD_CONTEST`, so a field added to one doesn't reach the
 * other.
 */
const MARKET = record(
  'market_id description description_override type stat stat_label market_group level primary_market ' +
    'supported_positions trade_side event_type',
  { side_options: record('side label id_source parseable_title') },
)

// Games.
const TEAM = record(
  'name market_name abbr abbreviation city? primary_color? rank? division sub_division',
  {
    'image?': IMAGE,
  },
)
/**
 * A game may come without `info?`, but venue, broadcast and weather have no marks of their own, so
 * they are expected once it is there. The scores lie outside `TEAM`: on the game itself, and by
 * period in `event_scoring`.
 */
const GAME = record(
  'event_id status time_detail scheduled_datetime title event_title event_sub_title? away_sub_title? ' +
    'home_sub_title? away_team_score home_team_score',
  {
    away: TEAM,
    home: TEAM,
    event_scoring: record('period away_period_score home_period_score status'),
    'info?': {
      venue: record('name city state'),
      broadcast: record('network'),
      weather: record('condition temp'),
    },
  },
)

// Contests.
const CONTEST_ENTRY = record('status player_id score score_label place winnings', {
  entry_detail: record('escrow_balance entry_name possible_points'),
})
/**
 * The part that contests of all types share. Fields that depend on the type belong in
 * `CONTEST_DETAIL`, which comes beside it in the entry response. Invites wrap each contest, so
 * there this shape sits one level deeper, under `engagement`. The player's own entry is embedded
 * as `my_entry`; joining also returns one separately as `entry`.
 */
const CONTEST = record(
  'engagement_key engagement_id engagement_type status title description? market_type entry_cost ' +
    'prize_pool pot participant_count capacity? max_players scheduled_datetime? close_datetime ' +
    'admin_id invite_code scoring_mode',
  { 'image?': IMAGE, my_entry: CONTEST_ENTRY },
)
const FEE = record('pot fee fee_pct payout overridden free')
/**
 * `squares` and `my_squares` share this shape. The push for squares has a shorter record with the
 * id, the owner and the purchase price, so the location and the last trade price have to come from
 * an earlier response.
 */
const SQUARE = record(
  'square_v2_id owner_player_id purchase_price last_trade_price loc_x loc_y score_x score_y',
)
const SQUARES_TEAM = record('name market_name abbr? primary_color?', { 'image?': IMAGE })
/**
 * Single picks and the legs of a competition parlay share this shape. The `field` endpoint, which
 * takes a player's id, has its own record for picks: it adds `hidden` and `hidden_reason` and has
 * no stake.
 */
const PICK = record(
  'competition_pick_id order_context_hash stake potential_winnings competition_parlay_id result_ind ' +
    'grade_note?',
)
/** The fields of all types of contests together. A contest has only those of its own type. */
const CONTEST_DETAIL: Shape = {
  ...record(
    'scoring_mode starting_balance wager_balance required_picks required_picks_min required_picks_max ' +
      'payout_mode guaranteed_pot',
  ),
  contracts: record(
    'competition_contract_id order_context_hash event_id event_type market_id status sort_order title subtitle',
  ),
  'fee_preview?': FEE,
  // Squares. Competitions have `payout_rules` too, with their prize tiers.
  ...record(
    'bid_counts square_price pot squares_sold digits_assigned auction_open auction_type ' +
      'auction_closes_at secondary_market payout_frequency',
  ),
  squares: SQUARE,
  my_squares: SQUARE,
  my_bids: record('squares_bid_v2_id square_v2_id amount'),
  my_holdings: record('square_v2_id ended_reason'),
  offers: record('squares_offer_v2_id square_v2_id player_id offer_type amount'),
  payout_rules: record(
    'squares_payout_rule_id period label payout_pct tier tier_type tier_amt payout',
  ),
  period_scores: record(
    'period home_score away_score score_x score_y square_v2_id owner_player_id status live',
  ),
  results: record(
    'squares_result_v2_id period label home_score away_score score_x score_y square_v2_id ' +
      'winner_player_id payout',
  ),
  event: { home: SQUARES_TEAM, away: SQUARES_TEAM },
  // Brackets. `my_entries` also describes the player's entries in flash markets.
  ...record('eliminated_side_ids picks_open picks_lock_at? max_entries_per_player'),
  bracket_rounds: record('bracket_round_id round_number round_name?'),
  round_events: record(
    'round_event_id bracket_round_id event_number event_name? home_side_id away_side_id home_side_name ' +
      'away_side_name home_seed? away_seed? home_placeholder away_placeholder winning_side_id no_pick',
  ),
  scoring_rules: record('round_number win_points underdog_bonus underdog_multiplier'),
  standings: record('entry_id entry_name? place points possible_points champion_side_id winnings'),
  pick_distribution: record('round_event_id pick_side_id pick_count'),
  my_entries: record('entry_id score place winnings flash_market_outcome_id stake payout', {
    entry_detail: record('entry_name possible_points'),
  }),
  my_picks: { '*': record('round_event_id pick_side_id status result_ind points underdog') },
  // Calcutta auctions.
  ...record('min_bid bid_increment auction_status'),
  items: record(
    'calcutta_auction_item_id item_name seed? status current_bid winning_bid_amount winning_player_id',
  ),
  // Flash markets.
  ...record('pool_total min_stake max_stake minimum_pool is_open winning_outcome_id void_reason'),
  outcomes: record('flash_market_outcome_id label stake_total player_count? pool_share winnings'),
  // Polls.
  ...record('campaign_type speed_bonus_units'),
  questions: record(
    'poll_question_v2_id prompt detail? status question_type input_type seconds_allowed response_count ' +
      'resolved_at',
    { options: record('poll_question_option_id label result_ind response_count') },
  ),
  my_responses: record('poll_question_v2_id units timed_out result_ind units_returned'),
  leaderboard: record('player_id units correct answered'),
}
/**
 * `rows` and `my_row` share this shape, so the player's own row is read like the others. The
 * `standings` in `CONTEST_DETAIL` are a separate record, with points and without a `player_id`.
 */
const STANDING = record('entry_id place player_id score winnings anonymous is_self display_name', {
  entry_detail: record(
    'picks_remaining projected_winnings settled_winnings open_stake open_potential wins losses draws pending',
  ),
})
/**
 * For lists that hold the contests directly. The `for-contest` endpoint has `engagements` too, but
 * wraps each contest under `engagement` beside its `legs`, so it can't use this shape.
 */
const CONTESTS: Shape = { engagements: CONTEST }

// Players, groups and notifications.
const FOLLOW_PAGE = record('next_cursor', { items: record('player_id') })
/**
 * Creating a group, reading it by id or invite code and listing the player's groups all give this
 * shape. Joining returns just the `group_id`, so the other fields have to be fetched from one of
 * those endpoints.
 */
const GROUP = record(
  'group_id name description? visibility standings_enabled invite_code viewer_role role member_count ' +
    'engagement_count image_url?',
)
/**
 * The `V2_NOTIFICATION` push carries the same shape as the list, under `data`. `link_url?` may be
 * missing but `link` may not. `params` is a plain field, so the names inside it aren't described.
 */
const NOTIFICATION = record(
  'notification_id title body category importance state read_at? created_at event_count? link_url?',
  { link: record('pathname params') },
)
/**
 * `graduatedAt` is in camel case, unlike the names around it, and has to stay so, since keys match
 * by exact spelling. `items` is plain, so nothing here tells what its entries contain.
 */
const GUIDANCE: Shape = { guidance: record('items evidence intent graduatedAt') }
const PREFERENCES = record('matrix quiet_start quiet_end timezone?', {
  locked: record('category reason'),
})

// Payments.
const WALLET_SETTINGS: Shape = {
  wallet_settings: record(
    'agreed_to_terms pin auth_end_datetime allow_cards allow_crypto allow_manual_ach allow_paypal status',
  ),
}
/**
 * Has no space at either end, so a list has to put one before it. `status ${DATES}` splits into
 * `status`, `create_datetime` and `last_update_datetime`; without the space the first two would
 * merge into `statuscreate_datetime`.
 */
const DATES = 'create_datetime last_update_datetime'
const ACH_DETAIL = record(
  'ach_detail_id account_id external_id bank_name account_type routing_number account_number ' +
    `masked_account_number payment_provider ach_type instant_allowed ${DATES}`,
)
/**
 * The dates occur on the account and again in each of its details, so they have to be taken from
 * the right level. Strings that take in `DATES` need backticks: in plain quotes `${DATES}` would
 * itself become a field name.
 */
const ACCOUNT = record(
  'account_id player_id account_type account_label status transaction_fee default_account ' +
    `default_billing_address_id ibt_placeholder last_verify_attempt? redirect_url ${DATES}`,
  {
    card_detail: record(
      'card_detail_id account_id first_name last_name expiration_date masked_card_number status ' +
        `card_brand default_address_id ${DATES}`,
    ),
    ach_detail: ACH_DETAIL,
    crypto_detail: record(
      `crypto_detail_id account_id chain token deposit_address masked_address derivation_index ${DATES}`,
    ),
  },
)
/**
 * Serves one address in `player_address` and several in `player_addresses`. A shape doesn't tell
 * an object from a list, so code that reads the response has to know from the endpoint which one
 * it gets.
 */
const ADDRESS = record(
  `player_address_id player_id name street city state zip country type status default_address ${DATES}`,
)
const ITEM = record(
  'item_id identifier processing_fee? no_fees debit_only transaction_type billing_address_required ' +
    'location_required location_restricted wallet_allowed restricted_account_types',
)
/**
 * The nested `items` hold just an id, a quantity and an amount. The `orders/me` response has full
 * `ITEM` records beside the orders, to be matched by `item_id`; the answer to creating an order
 * doesn't.
 */
const ITEM_ORDER = record(
  'item_order_id amount player_id status fee_1 fee_1_amount debit_only region type location total_amount ' +
    `description transaction_id ${DATES}`,
  { items: record('item_id quantity amount') },
)
/**
 * The error fields and `redirect_url` have no question mark, so they count as present on a
 * transaction that went well too. Their presence alone therefore says nothing about a failure.
 */
const TRANSACTION = record(
  'transaction_id transaction_type account_id amount currency description external_id qv_client_id ' +
    'player_id status billing_address_id redirect_url error_description status_message error_code ' +
    `estimated_settle_datetime? ${DATES}`,
)
const VERIFICATION: Shape = { verification: record('state reason escalate_to_document') }

/**
 * Verifying an identifier and refreshing a token return these fields at the top level. Login nests
 * them in `login_response`, with another `message` beside it, so code shared by the three has to
 * unwrap the login first.
 */
const SIGN_IN = record('result message access_token refresh_token expire_datetime player_id')

/**
 * A key is the method, a space and the path, with `:name` for a part that varies. One concrete
 * path can fit two keys: `GET /social/v2/social/groups/me` also fits the key that ends in
 * `:group_id`, so a lookup by concrete path has to prefer the literal one. Keys are typed as
 * `string`, so a misspelt one compiles and describes no endpoint. A bare `true` equals a name
 * given to `record`, and spreading a `record` puts plain names on the same level as nested shapes.
 */
export const RESPONSES: Record<string, Shape> = {
  'POST /players/v1/authenticate/login': { login_response: SIGN_IN, message: true },
  'POST /players/v1/authenticate/strategy/try': record(
    'result message verification_session_id auth_strategy_identifier_id new_player',
  ),
  'POST /players/v1/authenticate/strategy/identifier/verify': SIGN_IN,
  'POST /players/v1/players/tokens/token/refresh': SIGN_IN,
  'POST /players/v1/geo/resolve': record(
    'allowed state_name state_code reason legal_ind? decision?',
  ),
  'GET /players/v1/guidance/me': GUIDANCE,
  'POST /players/v1/guidance/me/graduate': GUIDANCE,
  'POST /players/v1/guidance/me/reset': GUIDANCE,
  'POST /players/v1/players/addresses/address/create': { player_address: ADDRESS },
  'GET /players/v1/players/addresses/address/:id': { player_address: ADDRESS },
  'GET /players/v1/players/addresses/me': { player_addresses: ADDRESS },
  'POST /players/v1/players/bulk/get': { players: PLAYER },
  'POST /players/v1/players/player/attribute/valid': record('valid'),
  'GET /players/v1/players/player/balance/me': { player_balance: BALANCE },
  'GET /players/v1/players/player/me': {
    player: record(
      'player_id first_name last_name username email verified phone dob no_password profile_pic? ' +
        'vouched_status role create_datetime',
    ),
  },
  'POST /players/v1/players/player/search/value': { players: PLAYER },
  'GET /players/v1/promos/referral/code/:code': {
    player_referral: record('referral_code'),
    promo: record('status type visible_description amount amount_type'),
    company: record('name'),
    referrer: record('username profile_pic?'),
  },
  'GET /players/v1/promos/request/me': { player_referral: record('referral_code') },
  'POST /players/v1/promos/request/try': record('result error_message'),
  'GET /players/v1/settings/player/me': {
    settings: record(
      'setting_id setting setting_label setting_description? option_type setting_options default_option status',
    ),
    player_settings: record('setting_id selected_option status'),
  },
  'POST /players/v2/contacts/match': {
    matches: record('player_id first_name last_name username'),
  },
  'GET /players/v2/notifications': {
    ...record('next_cursor unread_count'),
    notifications: NOTIFICATION,
  },
  'POST /players/v2/notifications/archive': record('unread_count'),
  'GET /players/v2/notifications/devices': {
    devices: record('device_id platform kind status inactive_reason?'),
  },
  'GET /players/v2/notifications/preferences': PREFERENCES,
  'PUT /players/v2/notifications/preferences': PREFERENCES,
  'POST /players/v2/notifications/read': record('unread_count'),
  'GET /players/v2/notifications/unread-count': record('unread_count'),
  'POST /players/v2/referrals/claim': { reward_option: record('reward_value reward_name?') },
  'GET /players/v2/referrals/mine': {
    referral: record(
      'code_request_id referral_code status pending claimable referrer_username? promo_description? ' +
        'promo_amount? promo_type?',
      { reward: record('value name') },
    ),
  },
  'POST /players/v2/verification/bank-link': VERIFICATION,
  'GET /players/v2/verification/status': VERIFICATION,

  'GET /markets/v1/markets/all': { markets: MARKET },
  'GET /markets/v1/orders/order/:id': {
    order: record(
      'title probability buy_sell_ind potential_winnings order_context_hash side market_description ' +
        'contest_title',
    ),
  },
  'GET /markets/v2/flash/quote/all': {
    ...record('rake_pct rake pool_total_after'),
    quotes: record('flash_market_outcome_id estimated_payout estimated_odds market_odds?'),
  },
  'GET /markets/v2/markets/available': {
    ...record('message? next_cursor'),
    contests: BOARD_CONTEST,
  },
  'GET /markets/v2/markets/orderbook': { levels: BOOK_LEVEL, bids: BOOK_LEVEL },
  'POST /markets/v2/markets/prices': { prices: QUOTE },
  'GET /markets/v2/markets/tournaments': {
    tournaments: record(
      'contest_id title status scheduled_datetime next_match_datetime? tournament_type ' +
        'futures_market_count match_count liquidity hero',
    ),
  },
  'POST /markets/v2/orders/bulk/cancel': {
    ...record('cancelled skipped'),
    portfolio_entries: PORTFOLIO,
  },
  'POST /markets/v2/orders/h2h/accept': CHANGED_ENTRY,
  'POST /markets/v2/orders/h2h/decline': CHANGED_ENTRY,
  'GET /markets/v2/orders/h2h/history/:player_id': { history: PORTFOLIO },
  'GET /markets/v2/orders/h2h/record/:player_id': {
    record: record('wins losses draws open net'),
  },
  'GET /markets/v2/orders/h2h/requested': CHALLENGES,
  'GET /markets/v2/orders/h2h/sent': CHALLENGES,
  'GET /markets/v2/orders/order/:order_id/activity': ORDER_ACTIVITY,
  'POST /markets/v2/orders/order/cancel': CHANGED_ENTRY,
  'POST /markets/v2/orders/order/place': PLACEMENT_RESULT,
  'POST /markets/v2/orders/order/sell': PLACEMENT_RESULT,
  'GET /markets/v2/parlays/open': { offers: PARLAY_OFFER },
  'GET /markets/v2/parlays/parlay/:id/activity': PARLAY_ACTIVITY,
  'POST /markets/v2/parlays/parlay/cancel': PARLAY_RESPONSE,
  'POST /markets/v2/parlays/parlay/create': PARLAY_RESPONSE,
  'POST /markets/v2/parlays/parlay/make': PARLAY_RESPONSE,
  'POST /markets/v2/parlays/parlay/take': PARLAY_RESPONSE,
  'POST /markets/v2/parlays/parlay/validate': record('valid errors'),
  'GET /markets/v2/portfolio/history': {
    entries: PORTFOLIO_ENTRY,
    pagination: record('has_more next_cursor'),
  },
  'GET /markets/v2/portfolio/me': { portfolio: PORTFOLIO, portfolio_free: PORTFOLIO },
  'GET /markets/v2/trades/closing': { 'closing?': record('price var_1') },
  'GET /markets/v2/trades/history': {
    'summary?': record('trades volume change last'),
    points: record('at price amt'),
  },
  'GET /markets/v2/trades/lines': {
    lines: record('market_id side_id variable volume last_at last_price'),
  },

  'POST /events/v1/events/bulk/get': { events: GAME },
  'GET /events/v1/events/league/date/:league_id/:date': { days: true, events: GAME },
  'GET /events/v1/leagues': {
    leagues: record('league_id league_name league_image? status priority sport'),
  },
  'POST /events/v1/matches/bulk/get': {
    matches: record('match_id match_title scheduled_datetime status'),
  },
  'POST /events/v1/tournaments/bulk/get': {
    tournaments: record('tournament_id tournament_name scheduled_datetime status'),
  },

  'GET /competitions/v2/engagements/code/:code': { engagement: CONTEST },
  'GET /competitions/v2/engagements/code/:code/available': record('available reason'),
  'GET /competitions/v2/engagements/competition/picks/:engagement_key': {
    picks: PICK,
    parlays: record(
      'competition_parlay_id stake potential_winnings winnings combined_odds settled_odds result_ind',
      { legs: PICK },
    ),
  },
  'GET /competitions/v2/engagements/competition/picks/:engagement_key/field/:player_id': {
    scoring_mode: true,
    picks: record(
      'competition_pick_id order_context_hash contract_title contract_subtitle odds_at_pick result_ind ' +
        'hidden hidden_reason',
    ),
  },
  'POST /competitions/v2/engagements/create': record('engagement_key'),
  'GET /competitions/v2/engagements/discover': CONTESTS,
  'GET /competitions/v2/engagements/entry/:engagement_key': {
    engagement: CONTEST,
    detail: CONTEST_DETAIL,
  },
  'GET /competitions/v2/engagements/for-contest': {
    engagements: { engagement: CONTEST, legs: record('competition_contract_id title') },
  },
  'POST /competitions/v2/engagements/grade': record('pot paid settled'),
  'GET /competitions/v2/engagements/invites': {
    invites: record('engagement_invite_id engagement_type message?', { engagement: CONTEST }),
  },
  'POST /competitions/v2/engagements/join': { entry: CONTEST_ENTRY, engagement: CONTEST },
  'GET /competitions/v2/engagements/leaderboard/:engagement_key': {
    score_label: true,
    rows: STANDING,
    my_row: STANDING,
  },
  'POST /competitions/v2/engagements/leave': { engagement: CONTEST },
  'GET /competitions/v2/engagements/me': CONTESTS,
  'GET /competitions/v2/engagements/privacy': {
    rules: record('engagement_type engagement_id anonymous'),
  },
  'POST /competitions/v2/polls/question/serve': record('seconds_remaining'),

  'GET /payments/v1/accounts/account/:account_id': { account: ACCOUNT },
  'POST /payments/v1/accounts/account/ach/details/add': { ach_details: ACH_DETAIL },
  'POST /payments/v1/accounts/account/ach/link': { account: ACCOUNT },
  'GET /payments/v1/accounts/me': { accounts: ACCOUNT },
  'POST /payments/v1/items/bulk/get': { items: ITEM },
  'GET /payments/v1/items/identifier/:identifier': { item: ITEM },
  'GET /payments/v1/limits/account/:account_id': {
    account_limit: record(
      `account_limit_id account_id limit_amount limit_days status current_amount reset_datetime ${DATES}`,
    ),
  },
  'GET /payments/v1/limits/deposit/me': {
    deposit_limit: record(
      'ach_daily_limit card_daily_limit crypto_daily_limit last_days_ach_deposits ' +
        'last_days_card_deposits last_days_crypto_deposits instant_limit instant_deposits ' +
        'instant_available hold_days ach_fee card_fee paypal_fee crypto_fee',
    ),
  },
  'GET /payments/v1/limits/withdraw/me': {
    withdraw_limit: record(
      'ach_daily_limit last_days_ach_withdraws card_daily_limit last_days_card_withdraws ' +
        'withdraws_per_week week_withdraw_count',
    ),
  },
  'GET /payments/v1/orders/me': {
    item_orders: ITEM_ORDER,
    items: ITEM,
    transactions: TRANSACTION,
    transaction_details: record('transaction_detail_id transaction_id description amount'),
    accounts: ACCOUNT,
  },
  'POST /payments/v1/orders/order/create': { item_order: ITEM_ORDER, transaction: TRANSACTION },
  'GET /payments/v1/settings/me': WALLET_SETTINGS,
  'POST /payments/v1/settings/pin/authenticate': WALLET_SETTINGS,
  'POST /payments/v1/settings/pin/change': WALLET_SETTINGS,
  'POST /payments/v1/settings/pin/set': WALLET_SETTINGS,
  'POST /payments/v1/settings/terms/agree': WALLET_SETTINGS,
  'GET /payments/v1/snoozes/account/:account_id': {
    account_snooze: record(`account_snooze_id account_id snooze_days status end_datetime ${DATES}`),
  },
  'GET /payments/v1/transactions/transaction/:transaction_id': { transaction: TRANSACTION },
  'POST /payments/v2/wallet/link': record('status redirect_url'),

  'POST /social/v2/social/activity/hidden/check': record('hidden'),
  'GET /social/v2/social/feed': {
    next_cursor: true,
    items: record(
      'post_id author_player_id body created_at reaction_count comment_count viewer_reacted',
      { attachments: record('attachment_type ref_key', { payload: record('title amount') }) },
    ),
  },
  'GET /social/v2/social/graph/:player_id/followers': FOLLOW_PAGE,
  'GET /social/v2/social/graph/:player_id/following': FOLLOW_PAGE,
  'POST /social/v2/social/groups': { group: GROUP },
  'GET /social/v2/social/groups/:group_id': { group: GROUP },
  'GET /social/v2/social/groups/:group_id/engagements': {
    engagements: record('engagement_key title settled'),
  },
  'GET /social/v2/social/groups/:group_id/members': { members: record('player_id role') },
  'GET /social/v2/social/groups/:group_id/standings': {
    settled: true,
    standings: record('player_id contests wins net'),
  },
  'GET /social/v2/social/groups/code/:invite_code': { group: GROUP },
  'POST /social/v2/social/groups/join': record('group_id'),
  'GET /social/v2/social/groups/me': { groups: GROUP },
  'GET /social/v2/social/network/anchor': { total: true, actors: record('player_id') },
  'POST /social/v2/social/network/summary': { summary: { '*': record('total') } },
  'GET /social/v2/social/people/suggest': {
    people: record('player_id username name avatar_url? reason score?'),
  },
  'GET /social/v2/social/privacy/groups': {
    groups: record('group_id name member_count share_activity'),
  },
  'GET /social/v2/social/profiles/:player_id': {
    profile: record(
      'follower_count following_count viewer_follows viewer_blocked record_private settled_positions ' +
        'win_rate roi calibration',
    ),
  },
  'GET /social/v2/social/suggestions': {
    has_network: true,
    suggestions: record('player_id recent_actions games'),
  },
  'GET /social/v2/social/threads/:anchor_type/:anchor_key': {
    next_cursor: true,
    thread: record('comment_count'),
    items: record('comment_id author_player_id body created_at reaction_count viewer_reacted'),
  },
}

/** The fields of each push, by its type. The services send no other pushes. */
export const PUSHES: Record<string, Shape> = {
  PONG: {},
  V1_SOCKET_AUTHENTICATION: record('status message?'),
  V2_PRICES: { prices: QUOTE },
  V2_CONTEST_UPDATE: { ...record('contest_id contest_type'), contest: BOARD_CONTEST },
  V2_ORDERBOOK_STALE: record('order_context_hash'),
  V2_BALANCE_UPDATE: { ...record('cash promo'), balance: BALANCE },
  V2_PORTFOLIO_UPDATE: { ...record('order_context_hash market_type'), entry: PORTFOLIO_ENTRY },
  V2_NOTIFICATION: { unread_count: true, data: NOTIFICATION },
  V2_SQUARES_UPDATE: {
    ...record('engagement_key bid_counts status'),
    squares: record('square_v2_id owner_player_id purchase_price'),
    outbid: record('player_id square_v2_id'),
  },
}
