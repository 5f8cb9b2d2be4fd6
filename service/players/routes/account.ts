/*
 * Connects the calls about a signed-in player's own account to the functions that do the work. A
 * handler resolves the player from the request with requirePlayer, then hands that record and the
 * validated body to one of the imported functions. Profile, password and setting edits answer with
 * the state after the change, so the caller needs no second read. Registration is split by subject
 * into four functions that share nothing but the app and the world.
 */
import { ExactText, fields, Id, Optional, Password, type Routes, Text } from '@quorvex/service/http'
import { assertOwnPicture } from '@quorvex/service/images'
import type { World } from '@quorvex/service/world'
import type { FastifyRequest } from 'fastify'
import type { StaticDecode } from 'typebox'
import { addAddress, deleteAddress, findAddress } from '../addresses'
import { balanceOf } from '../balance'
import {
  changeDob,
  changeEmail,
  changeName,
  changePhone,
  changeUsername,
  confirm,
  ownProfile,
} from '../profiles'
import { changeSetting, choicesOf, SETTINGS } from '../settings'
import { changePassword } from '../signIn/credentials'
import { accessTokenOf, requirePlayer } from '../signIn/sessions'
import type { Player } from '../state'

const EDIT = '/v1/players/player'

const NAMES = fields({ first_name: Optional(Text(100)), last_name: Optional(Text(100)) })
const USERNAME = fields({ username: Text() })
const BIRTH = fields({ dob: Text(50) })
const EMAIL = fields({ email: Text(254) })
const PHONE = fields({ phone: Text(50) })
const PROOF = fields({ token: Text() })
const PICTURE = fields({ profile_pic: Optional(Text()) })
/**
 * The current password is optional here, so changePassword has to decide whether a change may go
 * without it.
 */
const NEW_PASSWORD = fields({
  password: Password,
  re_password: Password,
  current_password: Optional(ExactText()),
})
/**
 * Only setting_id is required. The handler turns a missing option into an empty string, and a
 * missing status counts as not inactive.
 */
const SETTING = fields({
  player_setting: fields({
    setting_id: Id,
    selected_option: Optional(Text(100)),
    status: Optional(Text()),
  }),
})
const ADDRESS = fields({
  name: Text(200),
  street: Text(200),
  city: Text(100),
  state: Text(20),
  zip: Text(10),
  country: Optional(Text(2)),
  type: Optional(Text(50)),
})

/** Registers the endpoints with which players see and change their own accounts. */
export function accountRoutes(app: Routes, world: World) {
  profileRoutes(app, world)
  passwordRoutes(app, world)
  settingRoutes(app, world)
  addressRoutes(app, world)
}

function profileRoutes(app: Routes, world: World) {
  app.get('/v1/players/player/me', async request => ({
    player: ownProfile(requirePlayer(world, request)),
  }))

  app.get('/v1/players/player/balance/me', async request => ({
    player_balance: balanceOf(world, requirePlayer(world, request).player_id),
  }))

  /** Every edit returns the whole profile as it is now. */
  function editProfile(request: FastifyRequest, change: (player: Player) => void) {
    // The player is resolved before the change runs, so a request without a valid player edits
    // nothing. The profile is built after the change, and a change that throws skips the answer.
    const player = requirePlayer(world, request)
    change(player)
    return { player: ownProfile(player) }
  }

  app.post(`${EDIT}/name/update`, { schema: { body: NAMES } }, async request =>
    editProfile(request, player => changeName(player, request.body)),
  )
  app.post(`${EDIT}/username/update`, { schema: { body: USERNAME } }, async request =>
    editProfile(request, player => changeUsername(world, player, request.body.username)),
  )
  app.post(`${EDIT}/dob/update`, { schema: { body: BIRTH } }, async request =>
    editProfile(request, player => changeDob(world, player, request.body.dob)),
  )
  app.post(`${EDIT}/email/update`, { schema: { body: EMAIL } }, async request =>
    editProfile(request, player => changeEmail(world, player, request.body.email)),
  )
  app.post(`${EDIT}/phone/update`, { schema: { body: PHONE } }, async request =>
    editProfile(request, player => changePhone(world, player, request.body.phone)),
  )
  // Registers email/confirm and phone/confirm with one handler. The const assertion keeps the
  // attribute typed as 'email' | 'phone', where a plain array would widen it to string.
  for (const attribute of ['email', 'phone'] as const) {
    app.post(`${EDIT}/${attribute}/confirm`, { schema: { body: PROOF } }, async request =>
      editProfile(request, player => confirm(world, player, attribute, request.body.token)),
    )
  }
  app.post(`${EDIT}/pic/update`, { schema: { body: PICTURE } }, async request =>
    editProfile(request, player => {
      // A body without profile_pic clears the picture: null passes through the && and
      // assertOwnPicture isn't called. If that check throws for a given picture, the assignment
      // doesn't happen and the old one stays.
      const { profile_pic = null } = request.body
      player.profile_pic = profile_pic && assertOwnPicture(profile_pic)
    }),
  )
}

function passwordRoutes(app: Routes, world: World) {
  // Both paths get the same handler, and the path isn't passed on as an argument to
  // changePassword.
  for (const path of ['create', 'update']) {
    app.post(`${EDIT}/password/${path}`, { schema: { body: NEW_PASSWORD } }, async request => {
      const player = requirePlayer(world, request)
      const { password, re_password, current_password } = request.body
      const wanted = { password, repeated: re_password }
      // Has to be awaited, so that a refused change fails the request before a profile is
      // returned. The token of this request goes along to identify the session that asked.
      await changePassword(world, player, wanted, current_password, accessTokenOf(request))
      return { player: ownProfile(player) }
    })
  }
}

function settingRoutes(app: Routes, world: World) {
  app.get('/v1/settings/player/me', async request => settingsOf(requirePlayer(world, request)))

  app.post('/v1/settings/player/update', { schema: { body: SETTING } }, async request => {
    const player = requirePlayer(world, request)
    const { setting_id, selected_option = '', status } = request.body.player_setting
    // The last argument is true only for the exact text 'inactive'. A status of 'active', or none
    // at all, passes false.
    changeSetting(player, setting_id, selected_option, status === 'inactive')
    return settingsOf(player)
  })

  function settingsOf(player: Player) {
    // The choices come as pairs of setting id and option. A setting without a pair isn't listed,
    // which is why the status can be a constant.
    const player_settings = [...choicesOf(player)].map(([setting_id, selected_option]) => ({
      setting_id,
      selected_option,
      status: 'active',
    }))
    return { settings: SETTINGS, player_settings }
  }
}

function addressRoutes(app: Routes, world: World) {
  app.get('/v1/players/addresses/me', async request => ({
    player_addresses: requirePlayer(world, request).addresses,
  }))

  // The lookup gets the player and not the world, so the id is searched for on behalf of that
  // player.
  app.get(
    '/v1/players/addresses/address/:id',
    { schema: { params: fields({ id: Id }) } },
    async request => ({
      player_address: findAddress(requirePlayer(world, request), request.params.id),
    }),
  )

  app.post(
    '/v1/players/addresses/address/create',
    { schema: { body: fields({ player_address: ADDRESS }) } },
    async request => {
      const player = requirePlayer(world, request)
      const address = withDefaults(request.body.player_address)
      return { player_address: addAddress(world, player, address) }
    },
  )

  app.post(
    '/v1/players/addresses/address/delete',
    { schema: { body: fields({ player_address_id: Id }) } },
    async request => {
      deleteAddress(requirePlayer(world, request), request.body.player_address_id)
      return { result: 'success' }
    },
  )

  // Stores the address that the app asks for at the beginning of an identity check.
  app.post('/v2/verification/address', { schema: { body: ADDRESS } }, async request => {
    const player = requirePlayer(world, request)
    // The address is the body itself here, whereas the create call wraps it in player_address.
    return { player_address: addAddress(world, player, withDefaults(request.body)) }
  })
}

function withDefaults(address: StaticDecode<typeof ADDRESS>) {
  // The spread comes last, so given values win over the defaults. An address with country 'CA' and
  // no type becomes country 'CA', type 'billing'.
  return { country: 'US', type: 'billing', ...address }
}
