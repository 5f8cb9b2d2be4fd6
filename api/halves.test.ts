/**
 * Where answers enter: one that lacks what was asked for is a failed call, which the pages tell as such.
 * Nobody takes it for "none".
 */
import * as api from './'
import { PartialAnswerError } from './transport/whole'

// Jest puts these mocks in place before the imports run, so loading the whole index gets empty
// objects for the platform modules instead of their device code.
jest.mock('@quorvex/platform/storage', () => ({}))
jest.mock('@quorvex/platform/secureStore', () => ({}))
jest.mock('@quorvex/platform/randomId', () => ({}))

/**
 * The index offers these two as namespaces, so the calls in the table go through their names.
 */
const { FlashApi, NotificationsV2Api } = api

const PLACE = { latitude: 40, longitude: -74 }

/**
 * Each call is wrapped in a function, so nothing is sent while the table is built; the test runs
 * it once `fetch` has been replaced. The arguments only need to satisfy the signatures, since the
 * replaced `fetch` answers alike whatever is asked.
 */
const LACKING: (() => Promise<unknown>)[] = [
  () => api.getActiveMatches(),
  () => api.getEventsByDate('1', '2026-09-01'),
  () => api.getLeagues(),
  () => api.checkEngagementCodeAvailable('A'),
  () => api.discoverEngagements(),
  () => api.getEngagement('squares:1'),
  () => api.getEngagementLeaderboard('squares:1'),
  () => api.getEngagementPrivacy('squares'),
  () => api.getEngagementsForContest('match', '1'),
  () => api.getFieldPicks('competition:1'),
  () => api.getMyCompetitionPicks('competition:1'),
  () => api.getMyEngagementInvites(),
  () => api.getMyEngagements(),
  () => api.resolveEngagementCode('A'),
  () => FlashApi.quoteFlashMarket('1', 5),
  () => api.getAllMarkets(),
  () => api.getH2HHistoryV2('1'),
  () => api.getH2HRecordV2('1'),
  () => api.getH2HRequestedV2(),
  () => api.getH2HSentV2(),
  () => api.getMarketBoard({ league_id: '1' }),
  () => api.getOpenParlaysV2(),
  () => api.getOrderActivity('1'),
  () => api.getOrderbookDepth('1'),
  () => api.getParlayActivityV2('1'),
  () => api.getPopularBoard(),
  () => api.getPortfolioHistoryV2({ market_type: 'FOR_MONEY', from: '', to: '' }),
  () => api.getPortfolioV2(),
  () => api.getPricesForHashes(['1']),
  () => api.getTournamentsV2(['1']),
  () => api.getTradeHistory('1'),
  () => api.getTradedLines('team', '1'),
  () => api.validateParlayV2([]),
  () => NotificationsV2Api.getDevices(),
  () => NotificationsV2Api.getNotificationPreferences(),
  () => NotificationsV2Api.getNotifications(),
  () => NotificationsV2Api.getUnreadCount(),
  () => api.getAddressById('1'),
  () => api.getMyAddresses(),
  () => api.getMySettings(),
  () => api.getPlayerBalance(),
  () => api.getPlayerProfile(),
  () => api.getPlayersByIds(['1']),
  () => api.matchContactsV2(['1'], []),
  () => api.searchPlayersByValue('ada', 0),
  () => api.validatePlayerAttribute({ attribute: 'username', attribute_value: 'ada' }),
  () => api.authenticateWalletPin('2468'),
  () => api.getAccountById('1'),
  () => api.getItemByIdentifier('deposit'),
  () => api.getItemsByIds(['1']),
  () => api.getMyAccounts(),
  () => api.getMyDepositLimit(),
  () => api.getMyOrders(0),
  () => api.getMyWithdrawLimit(),
  () => api.getTransactionById('1'),
  () => api.getWalletSettings(),
  () => api.getAddressesAt(PLACE),
  () => api.getFollowers('1'),
  () => api.getFollowing('1'),
  () => api.getGroup('1'),
  () => api.getGroupByCode('A'),
  () => api.getGroupEngagements('1'),
  () => api.getGroupMembers('1'),
  () => api.getGroupStandings('1'),
  () => api.getGuidance(),
  () => api.getHiddenOrders(['1']),
  () => api.getMySocialGroups(),
  () => api.getNetworkOnAnchor('contest', '1'),
  () => api.getNetworkSummary('contest', ['1']),
  () => api.getPrivacyGroups(),
  () => api.getSocialProfile('1'),
  () => api.getSuggestions(),
  () => api.getThread('contest', '1'),
  () => api.listFeed(),
  () => api.suggestPeople(),
]

/** Their records leave out what there isn't, and may be empty for that. */
const EMPTY_OR_LACKING: (() => Promise<unknown>)[] = [
  () => api.getAccountLimit('1'),
  () => api.getAccountSnooze('1'),
  () => api.getClosingLine('1'),
  () => api.getMyCodeRequest(),
  () => api.getOrderById('1'),
]

/**
 * Takes the test's title from the function's own source text: the first word between a dot and an
 * opening bracket. `() => FlashApi.quoteFlashMarket('1', 5)` gives "quoteFlashMarket". An entry
 * therefore has to call its function directly, as `something.name(...)`; without a match the title
 * is undefined, though the read still runs.
 */
const named = (reads: (() => Promise<unknown>)[]) =>
  reads.map(read => [/\.(\w+)\(/.exec(String(read))?.[1], read] as const)

beforeEach(() => api.APIOverrides.setEnvironment('PRODUCTION_PROXY'))

/**
 * A body can be read only once, so each call builds a new `Response`. Its status is 200 by
 * default, so a rejection has to come from what the body lacks and not from a refused status.
 */
const answerWith = (text: string) =>
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(text))

test.each(named(LACKING))('%s takes neither a shell nor nothing for an answer', async (_, read) => {
  // An object without fields, no object at all, and an object whose only field isn't the one asked
  // for.
  for (const text of ['{}', 'null', '{"message":"ok"}']) {
    answerWith(text)
    // Naming the class matters: a TypeError from reading a field of null would also reject, but
    // fails here.
    await expect(read()).rejects.toThrow(PartialAnswerError)
  }
})

test.each(named(EMPTY_OR_LACKING))('%s takes nothing for no answer', async (_, read) => {
  // Only null is tried, because for these reads `{}` is a valid answer that says there is nothing.
  answerWith('null')
  await expect(read()).rejects.toThrow(PartialAnswerError)
})
