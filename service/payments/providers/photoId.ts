/*
 * Plays the provider of a photo ID check with a page, a script and a JSON endpoint. The page waits
 * for HTML from its parent window and writes it over itself, and the script draws the choices. Its
 * button posts the chosen outcome with the player's phone and email to the jobs endpoint, which
 * finds the player in the world and passes the outcome to `verifyByPhoto`. The id in the answer
 * goes back to the app through the callbacks of the script.
 */
import { ExactText, fields, OneOf, type Routes } from '@quorvex/service/http'
import { findPlayer, PHOTO_OUTCOMES, verifyByPhoto } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'

/**
 * `PLUGIN` builds this body, with an empty string for a phone or email that the app didn't give.
 * Its outcome names sit inside a string, so the compiler can't compare them with `PHOTO_OUTCOMES`:
 * change the two together.
 */
const JOB = fields({
  phone: ExactText(50),
  email: ExactText(254),
  outcome: OneOf(...PHOTO_OUTCOMES),
})

/** Simulates the photo ID check: the script that the app loads, and the provider's back end. */
export function photoIdRoutes(app: Routes, world: World) {
  app.get('/photo-id', async (request, reply) =>
    reply
      .header('content-security-policy', `frame-ancestors http://${request.hostname}:*`)
      .type('text/html; charset=utf-8')
      .send(FRAME),
  )

  // The script resolves `photo-id/jobs` against its own URL, so `/providers/photo-id.js` posts to
  // `/providers/photo-id/jobs`. Moving one of the two routes without the other breaks the button.
  app.get('/photo-id.js', async (_request, reply) =>
    reply.type('text/javascript; charset=utf-8').send(PLUGIN),
  )

  app.post('/photo-id/jobs', { schema: { body: JOB } }, async ({ body }) => {
    const { phone, email, outcome } = body
    // The phone wins if the two belong to different players. The email counts only if no player
    // has the phone.
    const player = findPlayer(world, 'phone', phone) ?? findPlayer(world, 'email', email)
    if (!player) throw new Refusal(404, 'Nobody has asked for this check.')
    verifyByPhoto(world, player, outcome)
    // The id is new for each post and isn't kept here, so sending the check twice gives two ids
    // for the same player.
    return { job: { id: world.newId() } }
  })
}

/**
 * The page in which the app shows the photo ID check in a browser. The app sends the HTML of the check, and
 * the page replaces itself with it. That HTML reports to the app with `ReactNativeWebView.postMessage`,
 * which exists only on phones, so this page defines it. Only the app receives these messages.
 */
const FRAME = `<!doctype html><html lang="en"><head><meta charset="utf-8"><title>Photo ID check</title>
<script>
  addEventListener('message', ({ source, origin, data }) => {
    if (source !== parent) return
    window.ReactNativeWebView = { postMessage: text => parent.postMessage(text, origin) }
    document.open()
    document.write(data)
    document.close()
  })
  parent.postMessage('ready', '*')
</script></head></html>`

/**
 * `Vouched(config).mount(selector)` shows the check. It calls `config.onDone` with the finished job,
 * and then `config.onSurveyDone`.
 */
const PLUGIN = `(() => {
  const { src } = document.currentScript
  const outcomes = {
    verified: 'The ID is mine',
    review: 'Somebody has to look at it',
    failed: 'The ID is not mine',
    silent: 'No answer yet',
  }

  function element(name, properties, ...children) {
    const made = Object.assign(document.createElement(name), properties)
    made.append(...children)
    return made
  }

  window.Vouched = config => ({
    mount(selector) {
      const title = element('h1', { textContent: 'Check your photo ID' })
      title.style.cssText = 'font-size: 1.375rem; margin: 0 0 .5rem'
      const text = element('p', {
        textContent: 'This machine plays the provider: no photo is taken. Choose what it finds.',
      })
      text.style.cssText = 'margin: 0 0 1rem; line-height: 1.5'
      const choices = Object.entries(outcomes).map(([value, words]) => {
        const choice = { type: 'radio', name: 'outcome', value, checked: value === 'verified' }
        const label = element('label', {}, element('input', choice), words)
        label.style.cssText = 'display: flex; gap: .75rem; align-items: center; min-height: 2.75rem'
        return label
      })
      const send = element('button', { textContent: 'Finish the check' })
      send.style.cssText =
        'width: 100%; min-height: 3rem; margin-top: 1rem; border: 0; border-radius: .625rem;' +
        'background: #1d5fd1; color: #fff; font: inherit; font-weight: 600; cursor: pointer'
      const status = element('p', { role: 'status' })
      const check = element('section', {}, title, text, ...choices, send, status)
      check.style.cssText = 'max-width: 24rem; margin: 0 auto; padding: 1.5rem'

      // No form: the app shows this in a frame that may not send any.
      send.onclick = async () => {
        send.disabled = true
        status.textContent = 'Sending…'
        try {
          const { phone = '', email = '' } = config.verification ?? {}
          const outcome = check.querySelector(':checked').value
          const answer = await fetch(new URL('photo-id/jobs', src), {
            method: 'POST',
            headers: { 'content-type': 'application/json' },
            body: JSON.stringify({ phone: String(phone), email, outcome }),
          })
          const { job, message } = await answer.json()
          if (!answer.ok) throw new Error(message)
          status.textContent = 'Thank you. The check is done.'
          config.onDone?.(job)
          config.onSurveyDone?.(job)
        } catch (error) {
          status.textContent = error.message
          send.disabled = false
        }
      }
      document.querySelector(selector).replaceChildren(check)
    },
  })
})()
`
