/*
 * Serves the HTML pages on which a player answers a provider's question. The key in the query
 * finds the question in a map that the payments state holds. GET draws the question, and POST
 * passes the answer to the code for transfers or bank links and shows a closing page. A key whose
 * question has been removed leads to a closing page too, not to an error.
 */
import { fields, Id, OneOf, Optional, type Routes } from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance, FastifyReply } from 'fastify'
import { finishLink, HOLDER_REPORTS, refuseLink } from '../bankLinks'
import { paymentsIn } from '../state'
import { applyVerdict, approve } from '../transfers'
import { endPage, linkPage, termsPage, transferPage } from './pages'
import { photoIdRoutes } from './photoId'

const ONE_PAGE = fields({ key: Id })
const ANSWER = fields({ answer: OneOf('yes', 'no'), report: Optional(OneOf(...HOLDER_REPORTS)) })

/** Keeps the secret URLs of the pages from leaking, and lets the pages load nothing. */
const HEADERS = {
  'referrer-policy': 'no-referrer',
  'cache-control': 'no-store',
  'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'",
}

/** Simulates PayPal, the banks and the photo ID check, each with its own pages. Registered under "/providers". */
export const providerRoutes = (world: World) => async (app: FastifyInstance) => {
  // HTML forms send this content type, which Fastify doesn't parse by itself: without the parser
  // it would refuse the answers with status 415. `answer=yes&report=same` becomes `{ answer:
  // 'yes', report: 'same' }`, which then goes through the `ANSWER` schema.
  app.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    async (_request: unknown, body: string) => Object.fromEntries(new URLSearchParams(body)),
  )
  photoIdRoutes(app, world)
  pageRoutes(app, world)
}

/** Simulates the pages of the product's public web site to which the wallet links. */
export const siteRoutes = () => async (app: FastifyInstance) => {
  app.get('/wallet-terms-of-use', async (_request, reply) => send(reply, termsPage()))
}

function pageRoutes(app: Routes, world: World) {
  // The handlers hold on to this one map, so questions must be added and removed in place. They
  // would not see a map that replaced it.
  const { pageQuestions } = paymentsIn(world)

  app.get('/page', { schema: { querystring: ONE_PAGE } }, async (request, reply) => {
    const question = pageQuestions.get(request.query.key)
    if (!question) return send(reply, endPage('There is nothing left to do here'))
    if ('transfer' in question) return send(reply, transferPage(question.transfer))
    const { placeholder, player } = question
    return send(reply, linkPage(placeholder, player.vouched_status === 'verified'))
  })

  app.post('/page', { schema: { querystring: ONE_PAGE, body: ANSWER } }, async (request, reply) => {
    const question = pageQuestions.get(request.query.key)
    if (!question) return send(reply, endPage('There is nothing left to do here'))
    // `report` matters only when a bank link gets a "yes". A form without it counts as 'same'.
    const { answer, report = 'same' } = request.body
    if ('transfer' in question) {
      const { transfer } = question
      if (answer === 'yes') approve(world, transfer)
      else applyVerdict(world, transfer, false)
      // The text follows the status that the transfer has now, not the answer: a "yes" that
      // doesn't leave it pending ends with 'Declined'.
      return send(reply, endPage(transfer.status === 'pending' ? 'Approved' : 'Declined'))
    }
    const { placeholder, player } = question
    if (answer === 'yes') finishLink(world, player, placeholder, report)
    else refuseLink(world, placeholder)
    return send(reply, endPage(answer === 'yes' ? 'Your account is linked' : 'Nothing was shared'))
  })
}

function send(reply: FastifyReply, page: string) {
  return reply.headers(HEADERS).type('text/html; charset=utf-8').send(page)
}
