/*
 * Translates HTTP requests about groups into calls to the group functions and shapes what they
 * return. Each handler first settles who is asking, with requirePlayer where an account is needed
 * and optionalPlayer where a group can also be looked at without one. That player then goes along
 * with the validated path and body. groupRoutes is the entry point and passes the same app and
 * world to three helpers for members, contests and sharing.
 */
import {
  ExactText,
  Flag,
  fields,
  Id,
  OneOf,
  Optional,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { optionalPlayer, requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { attachEngagement, contestRows, groupStandings } from '../groupContests'
import {
  createGroup,
  deleteGroup,
  groupByCode,
  groupById,
  groupRecord,
  groupsOf,
  joinGroup,
  LEADERS,
  leaveGroup,
  memberList,
  nonMemberRecord,
  removeMember,
  requireGroupRole,
  roleIn,
  setRole,
  transferOwnership,
  updateGroup,
} from '../groups'

const GROUP = fields({ group_id: Id })
const MEMBER = fields({ group_id: Id, player_id: Id })
/**
 * Serves as the path parameters when a code is looked up and as the body when a group is joined.
 */
const CODE = fields({ invite_code: Text(50) })

const Name = Text(120)
/**
 * Creating and changing a group both spread these fields into their schemas. They are optional, so
 * a change can send one of them and leave out the rest.
 */
const DETAILS = {
  description: Optional(ExactText(1_000)),
  visibility: Optional(OneOf('invite', 'public')),
  standings_enabled: Optional(Flag),
}

export function groupRoutes(app: Routes, world: World) {
  app.post('/groups', { schema: { body: fields({ name: Name, ...DETAILS }) } }, async request => {
    const me = requirePlayer(world, request)
    return { group: groupRecord(world, createGroup(world, me, request.body), me) }
  })

  // Fastify prefers a fixed path to one with a parameter, so "me" does not end up as a group_id in
  // the route further down.
  app.get('/groups/me', async request => {
    const me = requirePlayer(world, request)
    return { groups: groupsOf(world, me).map(group => groupRecord(world, group, me)) }
  })

  app.get('/groups/code/:invite_code', { schema: { params: CODE } }, async request => {
    const viewer = optionalPlayer(world, request)
    // Everybody who has the code may see the group, to decide whether to join.
    return { group: groupRecord(world, groupByCode(world, request.params.invite_code), viewer) }
  })

  app.post('/groups/join', { schema: { body: CODE } }, async request => {
    const { group_id } = joinGroup(world, requirePlayer(world, request), request.body.invite_code)
    return { group_id }
  })

  app.get('/groups/:group_id', { schema: { params: GROUP } }, async request => {
    const viewer = optionalPlayer(world, request)
    const group = groupById(world, request.params.group_id)
    // An invite group gives its full record to those with a role in it and nonMemberRecord to
    // others. That function gets no viewer, so its answer cannot depend on who asks.
    const isOpen = group.visibility === 'public' || roleIn(group, viewer?.player_id)
    return { group: isOpen ? groupRecord(world, group, viewer) : nonMemberRecord(group) }
  })

  // Unlike on creation, the name may be missing here, so a request can change the description
  // alone.
  const change = fields({ name: Optional(Name), ...DETAILS })
  app.patch('/groups/:group_id', { schema: { params: GROUP, body: change } }, async request => {
    const me = requirePlayer(world, request)
    const group = updateGroup(world, me, request.params.group_id, request.body)
    return { group: groupRecord(world, group, me) }
  })

  app.delete('/groups/:group_id', { schema: { params: GROUP } }, async request => {
    deleteGroup(world, requirePlayer(world, request), request.params.group_id)
    return {}
  })

  app.post('/groups/:group_id/leave', { schema: { params: GROUP } }, async request => {
    leaveGroup(world, requirePlayer(world, request), request.params.group_id)
    return {}
  })

  memberRoutes(app, world)
  contestRoutes(app, world)
  sharingRoutes(app, world)
}

/**
 * The handlers compare no roles themselves. They hand the acting player and the target together to
 * the group functions, which therefore have both sides at hand.
 */
function memberRoutes(app: Routes, world: World) {
  app.get('/groups/:group_id/members', { schema: { params: GROUP } }, async request => ({
    members: memberList(world, requirePlayer(world, request), request.params.group_id),
  }))

  const member = '/groups/:group_id/members/:player_id'
  // "owner" is not accepted as a role, so ownership moves only through the transfer endpoint
  // below.
  const role = fields({ role: OneOf('admin', 'member') })
  app.put(`${member}/role`, { schema: { params: MEMBER, body: role } }, async request => {
    setRole(world, requirePlayer(world, request), request.params, request.body.role)
    return {}
  })

  app.delete(member, { schema: { params: MEMBER } }, async request => {
    removeMember(world, requirePlayer(world, request), request.params)
    return {}
  })

  const NEW_OWNER = fields({ player_id: Id })
  app.post(
    '/groups/:group_id/transfer',
    { schema: { params: GROUP, body: NEW_OWNER } },
    async request => {
      const { group_id } = request.params
      const { player_id } = request.body
      // The group comes from the path and the new owner from the body. They are joined into the
      // same pair that setRole and removeMember take from their paths.
      transferOwnership(world, requirePlayer(world, request), { group_id, player_id })
      return {}
    },
  )
}

function contestRoutes(app: Routes, world: World) {
  app.get('/groups/:group_id/standings', { schema: { params: GROUP } }, async request => {
    const me = requirePlayer(world, request)
    // requireGroupRole is evaluated before the outer call and returns the group, so no standings
    // are computed for a player it refuses.
    return groupStandings(world, me, requireGroupRole(world, me, request.params.group_id))
  })

  app.get('/groups/:group_id/engagements', { schema: { params: GROUP } }, async request => {
    const me = requirePlayer(world, request)
    return {
      engagements: contestRows(world, me, requireGroupRole(world, me, request.params.group_id)),
    }
  })

  const contest = fields({ engagement_key: Text(200) })
  app.post(
    '/groups/:group_id/engagements',
    { schema: { params: GROUP, body: contest } },
    async request => {
      const me = requirePlayer(world, request)
      // Unlike the two reads above, this passes LEADERS to narrow down who may go on. It has to
      // come before the contest is attached.
      const group = requireGroupRole(world, me, request.params.group_id, LEADERS)
      attachEngagement(world, me, group, request.body.engagement_key)
      return {}
    },
  )
}

/** Registers the endpoints with which players choose the groups that see their trades. */
function sharingRoutes(app: Routes, world: World) {
  app.get('/privacy/groups', async request => {
    const me = requirePlayer(world, request)
    // A player's choice is stored under the group's members collection, not its group_id. The
    // lookup compares object identity, so a group must keep the same collection for life;
    // replacing it with a copy would make share_activity read false.
    const groups = groupsOf(world, me).map(({ group_id, name, members }) => ({
      group_id,
      name,
      member_count: members.size,
      share_activity: me.sharingGroups.has(members),
    }))
    return { groups }
  })

  const sharing = fields({ share_activity: Flag })
  app.put(
    '/privacy/groups/:group_id',
    { schema: { params: GROUP, body: sharing } },
    async request => {
      const me = requirePlayer(world, request)
      const { members } = requireGroupRole(world, me, request.params.group_id)
      // Adding twice or deleting what is not there changes nothing, so the same request can be
      // repeated.
      if (request.body.share_activity) me.sharingGroups.add(members)
      else me.sharingGroups.delete(members)
      return {}
    },
  )
}
