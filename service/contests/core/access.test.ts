/*
 * Checks through the service's own requests who can see and use an invite-only contest, and that
 * others can't even tell that it exists. Each test gets a fresh service, opens a private squares
 * contest with the code "DERBY", and then tries it as the organiser, a guest, a stranger or a
 * visitor who isn't signed in. Most checks come down to whether the contest's entry page can be
 * read. Several first establish that access is missing, or that it was granted, so that a later
 * result can be put down to one cause.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import type { Frame, Push } from '@quorvex/service/world'
import { contestTesting, type TestPlayer } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/**
 * Takes a function, because the service doesn't exist yet at this point and is replaced before
 * each test.
 */
const { newPlayer, newContest } = contestTesting(() => service)

const ENGAGEMENTS = '/competitions/v2/engagements'
const SOCIAL = '/social/v2/social'

type Contest = Awaited<ReturnType<typeof newContest>>
/**
 * A caller with neither field is a visitor who isn't signed in and hasn't used a code.
 */
type Caller = { token?: string; device?: string }

/** Opens an invite-only contest that only its organiser can see so far. */
async function newPrivateContest() {
  const organiser = await newPlayer()
  // The tests enter this code as "derby", which works because codes are compared without regard to
  // case.
  const given = { player_id: organiser.player_id, invite_only: true, competition_code: 'DERBY' }
  return { organiser, contest: await newContest('squares', given) }
}

const canRead = async ({ path }: Contest, caller: Caller) =>
  (await service.call(`${ENGAGEMENTS}/entry/${path}`, caller)).status === 200

test('for strangers, an invite-only contest looks like one that doesn’t exist', async () => {
  const { organiser, contest } = await newPrivateContest()
  const { detail } = await contest.read(organiser.token)
  // A square that really exists, so that the purchase below can't fail merely because of an
  // unknown square.
  const player_squares = [{ square_v2_id: detail.squares[0].square_v2_id, amount: 5 }]
  // The thread needs a comment, or the count of 0 and the refused reaction further down would
  // prove nothing.
  const { body } = await service.call(`${SOCIAL}/threads/engagement/${contest.path}/comments`, {
    token: organiser.token,
    body: { body: 'Bring snacks' },
  })
  const stranger = await newPlayer()
  // The stranger owns this group, so a refusal to attach the contest to it can't come from missing
  // rights in the group.
  const group = await service.call(`${SOCIAL}/groups`, {
    token: stranger.token,
    body: { name: 'Nosy' },
  })

  // Sends the same requests about whichever key it is given, so that the answers for a hidden
  // contest and for an unknown one can be compared.
  const answersAbout = (key: string, caller: Caller) => {
    const path = encodeURIComponent(key)
    const named = { engagement_key: key }
    const attached = `${SOCIAL}/groups/${group.body.group.group_id}/engagements`
    const calls: [string, object?, 'PUT'?][] = [
      [`${ENGAGEMENTS}/entry/${path}`],
      [`${ENGAGEMENTS}/leaderboard/${path}`],
      [`${ENGAGEMENTS}/invites/${path}`],
      [`${ENGAGEMENTS}/join`, named],
      [`${ENGAGEMENTS}/leave`, named],
      [`${ENGAGEMENTS}/update`, { ...named, title: 'Mine' }],
      [`${ENGAGEMENTS}/invite`, { ...named, player_ids: [stranger.player_id] }],
      [`${ENGAGEMENTS}/squares/buy`, { ...named, player_squares }],
      [`${ENGAGEMENTS}/privacy`, { ...named, engagement_type: 'squares', anonymous: true }, 'PUT'],
      [`${SOCIAL}/threads/engagement/${path}`],
      [`${SOCIAL}/threads/engagement/${path}/comments`, { body: 'Hello?' }],
      [attached, named],
    ]
    // Promise.all keeps the order of the calls, so the two lists of answers match up position by
    // position.
    return Promise.all(
      calls.map(([url, sent, method]) => service.call(url, { ...caller, body: sent, method })),
    )
  }
  for (const caller of [{ token: stranger.token }, {}]) {
    const answers = await answersAbout(contest.engagement_key, caller)
    // Compares the whole answers and not just the status, since a different message would also
    // give the contest away.
    expect(answers).toEqual(await answersAbout('squares:1', caller))
    // Needed as well, because two equal lists would also match if both contained successes.
    expect(answers.filter(({ status }) => status < 400)).toEqual([])
  }

  const anchors = { anchor_type: 'engagement', anchor_keys: [contest.engagement_key] }
  const { counts } = (await service.call(`${SOCIAL}/threads/counts`, { body: anchors })).body
  // The thread does have a comment. A count of 0 keeps that from callers who can't see the
  // contest.
  expect(counts).toEqual({ [contest.engagement_key]: 0 })
  // This request names only the comment, so access has to be worked out from the contest that the
  // comment belongs to.
  const liked = await service.call(`${SOCIAL}/reactions/comment/${body.comment.comment_id}`, {
    method: 'PUT',
    token: stranger.token,
    body: { reaction_type: 'like' },
  })
  expect(liked.status).toBe(404)
  const listed = await stranger.send('/engagements/discover?include_live=true')
  expect(listed.body.engagements).toEqual([])
})

test('pushes about an invite-only board reach only players who may see it', async () => {
  const { organiser, contest } = await newPrivateContest()
  const stranger = await newPlayer()
  // A frame can be a function that makes the content for one viewer, or returns undefined if that
  // viewer gets nothing.
  const frames: ((viewer?: string) => Frame | undefined)[] = []
  // Replaces delivery, so pushes are collected here instead of being sent. It has to happen before
  // the purchase that causes them.
  service.world.outbox.deliver = (push: Push) => {
    if ('room' in push && typeof push.frame === 'function') frames.push(push.frame)
  }
  const [{ square_v2_id }] = (await contest.read(organiser.token)).detail.squares
  await organiser.send('/engagements/squares/buy', {
    engagement_key: contest.engagement_key,
    player_squares: [{ square_v2_id, amount: 5 }],
  })
  // Without this, the loop would pass even if nothing had been pushed.
  expect(frames.length).toBeGreaterThan(0)
  for (const frame of frames) {
    expect(frame(organiser.player_id)).toBeDefined()
    // The call without an argument stands for a visitor who isn't signed in.
    expect([frame(stranger.player_id), frame()]).toEqual([undefined, undefined])
  }
})

/** The ways in which a guest gets access to an invite-only contest. */
const WAYS_TO_GET_ACCESS: Record<
  string,
  (guest: TestPlayer, organiser: TestPlayer, contest: Contest) => Promise<unknown>
> = {
  'after an invitation': ({ player_id }, organiser, { engagement_key }) =>
    organiser.send('/engagements/invite', { engagement_key, player_ids: [player_id] }),
  'after entering its code': guest => guest.send('/engagements/code/derby'),
  // Players created through "/control" are signed in on the install "control".
  'after entering its code before signing in': () =>
    service.call(`${ENGAGEMENTS}/code/derby`, { device: 'control' }),
  'as a member of a group that plays it': playInGroup,
}

/**
 * The organiser has to add the contest, since openToGroup refuses an invite-only contest from
 * anybody else. The group has an invite code of its own, unrelated to the contest's code.
 */
async function playInGroup(guest: TestPlayer, organiser: TestPlayer, { engagement_key }: Contest) {
  const call = (path: string, { token }: TestPlayer, body: object) =>
    service.call(`${SOCIAL}/groups${path}`, { token, body })
  const { group_id, invite_code } = (await call('', organiser, { name: 'Regulars' })).body.group
  await call('/join', guest, { invite_code })
  await call(`/${group_id}/engagements`, organiser, { engagement_key })
  return { leave: () => call(`/${group_id}/leave`, guest, {}) }
}

test.each(Object.entries(WAYS_TO_GET_ACCESS))(
  'a guest can open an invite-only contest %s, and nobody else can',
  async (_how, open) => {
    const { organiser, contest } = await newPrivateContest()
    const guest = await newPlayer()
    // Shows that the guest has no access beforehand, so that the later success is due to the way
    // being tested.
    expect(await canRead(contest, guest)).toBe(false)
    await open(guest, organiser, contest)
    expect(await canRead(contest, guest)).toBe(true)
    const { token } = guest
    const chat = `${SOCIAL}/threads/engagement/${contest.path}/comments`
    // Whoever can see a contest can also take part, so the chat has to accept a comment too.
    expect((await service.call(chat, { token, body: { body: 'Here I am' } })).status).toBe(200)
    // Access belongs to the guest or the install that gained it. Another install without a sign-in
    // stays out.
    expect(await canRead(contest, { device: 'another install' })).toBe(false)
  },
)

test('the code of an invite-only contest admits visitors, but leaving its group ends a member’s access', async () => {
  const { organiser, contest } = await newPrivateContest()
  const device = 'phone'
  // Without a token, the use of the code is remembered for the install "phone" and not for a
  // player.
  await service.call(`${ENGAGEMENTS}/code/derby`, { device })
  expect([await canRead(contest, { device }), await canRead(contest, {})]).toEqual([true, false])

  // The guest is signed in on the install "control", so the code used on "phone" doesn't help.
  // Membership of the group is the only access.
  const guest = await newPlayer()
  const { leave } = await playInGroup(guest, organiser, contest)
  await leave()
  // The group still has the contest. Membership is looked up on each request, so leaving is enough
  // to end access.
  expect(await canRead(contest, guest)).toBe(false)
})

test('only the organiser can add an invite-only contest to a group', async () => {
  const { organiser, contest } = await newPrivateContest()
  const guest = await newPlayer()
  const { engagement_key } = contest
  // The invitation lets the guest see the contest. What stops the guest below is then the rule
  // about organisers, not a hidden contest.
  await organiser.send('/engagements/invite', { engagement_key, player_ids: [guest.player_id] })
  // Tries to add the contest to a new group of the caller's own and returns how many contests that
  // group lists afterwards. The answer to the attempt itself isn't checked.
  const attach = async ({ token }: TestPlayer) => {
    const { body } = await service.call(`${SOCIAL}/groups`, { token, body: { name: 'Mine' } })
    const url = `${SOCIAL}/groups/${body.group.group_id}/engagements`
    await service.call(url, { token, body: { engagement_key } })
    return (await service.call(url, { token })).body.engagements.length
  }
  expect([await attach(guest), await attach(organiser)]).toEqual([0, 1])
})
