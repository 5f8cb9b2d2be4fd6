import { asInput, exactText, type Input, id, optionalText, text } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { addAddress, deleteAddress, findAddress } from '../addresses'
import { balanceOf } from '../balance'
import { changePassword, provePassword } from '../credentials'
import {
  changeDob,
  changeEmail,
  changeName,
  changePhone,
  changeUsername,
  confirm,
  ownProfile,
} from '../profiles'
import { accessTokenOf, signedIn } from '../sessions'
import { choose, SETTINGS } from '../settings'
import type { Player } from '../state'
import { newPassword } from './newPassword'

/** What players see and change of their own accounts. */
export function accountRoutes(app: FastifyInstance, world: World) {
  profileRoutes(app, world)
  passwordRoutes(app, world)
  settingRoutes(app, world)
  addressRoutes(app, world)
}

function profileRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/players/player/me', async request => ({
    player: ownProfile(signedIn(world, request)),
  }))

  app.get('/v1/players/player/balance/me', async request => ({
    player_balance: balanceOf(world, signedIn(world, request).player_id),
  }))

  /** Each edit answers the whole player as it is now. */
  function edit(path: string, change: (player: Player, body: Input) => void) {
    app.post(`/v1/players/player/${path}`, async request => {
      const player = signedIn(world, request)
      change(player, asInput(request.body))
      return { player: ownProfile(player) }
    })
  }

  edit('name/update', (player, body) =>
    changeName(player, {
      first_name: optionalText(body, 'first_name', 100)?.trim(),
      last_name: optionalText(body, 'last_name', 100)?.trim(),
    }),
  )
  edit('username/update', (player, body) => changeUsername(world, player, text(body, 'username')))
  edit('dob/update', (player, body) => changeDob(world, player, text(body, 'dob', 50)))
  edit('email/update', (player, body) => changeEmail(world, player, text(body, 'email', 254)))
  edit('email/confirm', (player, body) => confirm(world, player, 'email', text(body, 'token')))
  edit('phone/update', (player, body) => changePhone(world, player, text(body, 'phone', 50)))
  edit('phone/confirm', (player, body) => confirm(world, player, 'phone', text(body, 'token')))
  edit('pic/update', (player, body) => {
    const picture = optionalText(body, 'profile_pic') || null
    if (picture && !/^https?:\/\//.test(picture)) {
      throw new Refusal(422, 'That is not the address of a picture.')
    }
    player.profile_pic = picture
  })
}

function passwordRoutes(app: FastifyInstance, world: World) {
  for (const path of ['password/create', 'password/update']) {
    app.post(`/v1/players/player/${path}`, async request => {
      const player = signedIn(world, request)
      const body = asInput(request.body)
      const current = optionalText(body, 'current_password')
      const wanted = newPassword(body, 're_password')
      await changePassword(world, player, wanted, current, accessTokenOf(request))
      return { player: ownProfile(player) }
    })
  }

  app.post('/v1/players/player/password/confirm', async request => {
    const password = exactText(asInput(request.body), 'password')
    await provePassword(world, signedIn(world, request), password)
    return { valid: true }
  })
}

function settingRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/settings/player/me', async request => settingsOf(signedIn(world, request)))

  app.post('/v1/settings/player/update', async request => {
    const player = signedIn(world, request)
    const wanted = asInput(asInput(request.body).player_setting)
    const withdrawn = optionalText(wanted, 'status') === 'inactive'
    const option = optionalText(wanted, 'selected_option', 100) ?? ''
    choose(player, id(wanted, 'setting_id'), option.trim(), withdrawn)
    return settingsOf(player)
  })

  function settingsOf(player: Player) {
    const player_settings = [...player.settings].map(([setting_id, selected_option]) => ({
      setting_id,
      selected_option,
      status: 'active',
    }))
    return { settings: SETTINGS, player_settings }
  }
}

function addressRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/players/addresses/me', async request => ({
    player_addresses: signedIn(world, request).addresses,
  }))

  app.get('/v1/players/addresses/address/:id', async request => ({
    player_address: findAddress(signedIn(world, request), id(asInput(request.params), 'id')),
  }))

  app.post('/v1/players/addresses/address/create', async request => {
    const player = signedIn(world, request)
    const wanted = asInput(asInput(request.body).player_address)
    return { player_address: addAddress(world, player, addressIn(wanted)) }
  })

  app.post('/v1/players/addresses/address/delete', async request => {
    deleteAddress(signedIn(world, request), id(asInput(request.body), 'player_address_id'))
    return { result: 'success' }
  })

  /** The address that the check of an identity begins with. */
  app.post('/v2/verification/address', async request => {
    const player = signedIn(world, request)
    return { player_address: addAddress(world, player, addressIn(asInput(request.body))) }
  })
}

function addressIn(input: Input) {
  return {
    name: text(input, 'name', 200),
    street: text(input, 'street', 200),
    city: text(input, 'city', 100),
    state: text(input, 'state', 20),
    zip: text(input, 'zip', 10),
    country: optionalText(input, 'country', 2) || 'US',
    type: optionalText(input, 'type', 50) || 'billing',
  }
}
