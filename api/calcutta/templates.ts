/*
 * Sends the requests that build calcutta templates, report their results and create competitions
 * from them. A template starts empty-handed or from a bracket, gets its items and rounds through
 * further requests by its id, and is then named when a competition is created. Each function makes
 * one request and passes a failure to a handler built with its own message.
 */
import { serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

const competitions = service('TP_SVC_API')

/** The competitors and rounds of a tournament, from which competitions can be created. */
export type CalcuttaTemplate = {
  calcutta_template_id: Id
  template_name?: string
  template_description?: string
}

/** The service uses either name for the list. */
export type CalcuttaTemplateList = {
  /**
   * Both names are optional, so readers have to try each and also cope with neither being there.
   */
  templates?: CalcuttaTemplate[]
  calcutta_templates?: CalcuttaTemplate[]
}

export function createCalcuttaTemplate(template: JsonObject) {
  return competitions
    .post('/v1/calcutta/template/create', template)
    .catch(serverMessage('Unable to create template'))
}

/**
 * Sends only the bracket's id; no competitors are read or copied on the client.
 */
export function createCalcuttaTemplateFromBracket(bracket_id: Id) {
  return competitions
    .post('/v1/calcutta/template/create-from-bracket', { bracket_id })
    .catch(serverMessage('Unable to create template from bracket'))
}

export function getCalcuttaTemplate(calcutta_template_id: Id) {
  return competitions
    .get(path`/v1/calcutta/template/${calcutta_template_id}`)
    .catch(serverMessage('Unable to get template'))
}

/**
 * Nests the template under a key, whereas createCalcuttaTemplate sends the fields directly. The
 * template's id has to be inside the object.
 */
export function updateCalcuttaTemplateApi(template: JsonObject) {
  return competitions
    .post('/v1/calcutta/template/update', { template })
    .catch(serverMessage('Unable to update template'))
}

export function deleteCalcuttaTemplate(calcutta_template_id: Id) {
  return competitions
    .post('/v1/calcutta/template/delete', { calcutta_template_id })
    .catch(serverMessage('Unable to delete template'))
}

export function activateCalcuttaTemplate(calcutta_template_id: Id) {
  return competitions
    .post('/v1/calcutta/template/activate', { calcutta_template_id })
    .catch(serverMessage('Unable to activate template'))
}

/**
 * Returns the response as it comes, without merging the two possible list names, so that choice is
 * left to the caller.
 */
export function getActiveCalcuttaTemplates() {
  return competitions
    .getAs<CalcuttaTemplateList>('/v1/calcutta/templates/active')
    .catch(serverMessage('Unable to get active templates'))
}

export function addCalcuttaTemplateItems(calcutta_template_id: Id, items: JsonObject[]) {
  return competitions
    .post('/v1/calcutta/template/items/add', { calcutta_template_id, items })
    .catch(serverMessage('Unable to add template items'))
}

/**
 * Takes the id of the item within the template, not the template's id.
 */
export function removeCalcuttaTemplateItem(calcutta_template_item_id: Id) {
  return competitions
    .post('/v1/calcutta/template/items/remove', { calcutta_template_item_id })
    .catch(serverMessage('Unable to remove template item'))
}

export function updateCalcuttaTemplateRounds(calcutta_template_id: Id, rounds: JsonObject[]) {
  return competitions
    .post('/v1/calcutta/template/rounds/update', { calcutta_template_id, rounds })
    .catch(serverMessage('Unable to update template rounds'))
}

/**
 * Addresses a template's round; resolveCalcuttaRound does the same for a competition through a
 * different path.
 */
export function resolveCalcuttaTemplateRound(result: JsonObject) {
  return competitions
    .post('/v1/calcutta/template/round/resolve', result)
    .catch(serverMessage('Unable to resolve template round'))
}

export function resolveCalcuttaTemplatePlacements(result: JsonObject) {
  return competitions
    .post('/v1/calcutta/template/placements/resolve', result)
    .catch(serverMessage('Unable to resolve template placements'))
}

/**
 * The body is sent unchanged, so it has to identify the template as well as describe the
 * competition.
 */
export function createCalcuttaCompetitionFromTemplate(competition: JsonObject) {
  return competitions
    .post('/v1/calcutta/competition/create-from-template', competition)
    .catch(serverMessage('Unable to create from template'))
}
