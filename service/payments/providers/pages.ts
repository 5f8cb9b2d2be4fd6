/*
 * Builds the HTML that a player sees at a payment provider, as strings and without changing any
 * state. Each page is put together by page, which adds the styles and escapes the title. Those
 * that ask something also include form, whose answer comes back as yes or no, with the bank's
 * report beside it when an unverified player links an account.
 */
import { BANK_NAME, type HolderReport, lastFourOf } from '../bankLinks'
import { dollars } from '../money'
import type { Method, Transfer } from '../state'

/**
 * light-dark() follows the color-scheme set on :root; without that declaration the dark colours
 * would never be used.
 */
const STYLE = `
  :root { color-scheme: light dark; font: 16px/1.5 system-ui, sans-serif }
  body { box-sizing: border-box; margin: 0; padding: 1rem; min-height: 100vh; display: grid; place-items: center;
    background: light-dark(#eef1f5, #12151b); color: light-dark(#1b2130, #eef1f5) }
  main { box-sizing: border-box; width: min(26rem, 100%); padding: 1.5rem; border-radius: 1rem;
    background: light-dark(#fff, #1c212b) }
  h1 { font-size: 1.375rem; line-height: 1.3; margin: 0 0 1rem }
  dl { display: grid; grid-template-columns: 1fr auto; gap: .25rem 1rem; margin: 0 0 1.5rem }
  dd { margin: 0; text-align: end; font-variant-numeric: tabular-nums }
  fieldset { border: 0; padding: 0; margin: 0 0 1.5rem }
  legend { font-weight: 600; padding: 0; margin-bottom: .25rem }
  label { display: flex; gap: .75rem; align-items: center; min-height: 2.75rem }
  button { display: block; width: 100%; min-height: 3rem; margin-top: .75rem; font: inherit;
    font-weight: 600; border-radius: .625rem; cursor: pointer;
    border: 1px solid light-dark(#757e90, #8f98aa); background: transparent; color: inherit }
  button.yes { background: #1d5fd1; border-color: #1d5fd1; color: #fff }
  :focus-visible { outline: 3px solid light-dark(#1b2130, #fff); outline-offset: 2px }
  small { display: block; margin-top: 1.5rem; color: light-dark(#545d70, #aab2c2) }
`

const SIMULATION_NOTE = 'This machine plays the provider: no real money moves.'

/**
 * The keys are sent back as the form's report value, and the Record type makes the compiler demand
 * a label for each possible report.
 */
const REPORT_LABELS: Record<HolderReport, string> = {
  same: 'The account is in my name',
  other: 'It is in another name',
  refused: 'The bank can’t confirm who I am',
  silent: 'The bank gives no answer',
}

export function transferPage({ kind, method, amount, fee }: Transfer): string {
  const title = kind === 'deposit' ? 'Pay Quorvex' : 'Receive money from Quorvex'
  const rows = [[kind === 'deposit' ? 'Deposit' : 'Withdrawal', amount]]
  // Without a fee the total would only repeat the amount, so both rows are left out. An amount of
  // 10000 cents with a fee of 450 gives $100.00, $4.50 and $104.50.
  if (fee > 0) rows.push(['Fee', fee], ['Total', amount + fee])
  return page(
    `${title} with ${method.account_label}`,
    `<dl>${rows.map(([name, cents]) => `<dt>${name}</dt><dd>${dollars(Number(cents))}</dd>`).join('')}</dl>
    ${form('', 'Approve', 'Decline')}
    <small>Close this window to leave it open. ${SIMULATION_NOTE}</small>`,
  )
}

/**
 * The page asks whose account it is only if the player isn't verified yet, because the
 * bank's report is used to verify them.
 */
export function linkPage(method: Method, isVerified: boolean): string {
  // One choice is already checked, so the form sends a report even if the player touches nothing
  // but the button.
  const choices = Object.entries(REPORT_LABELS).map(
    ([report, text]) =>
      `<label><input type="radio" name="report" value="${report}"${report === 'same' ? ' checked' : ''}>${text}</label>`,
  )
  const holder = `<fieldset><legend>Whose account is it?</legend>${choices.join('')}</fieldset>`
  return page(
    `Share your ${BANK_NAME} account with Quorvex`,
    `<dl><dt>Everyday Checking</dt><dd>****${lastFourOf(method)}</dd></dl>
    ${form(isVerified ? '' : holder, 'Link this account', 'Don’t share it')}
    <small>Close this window to leave it open. ${SIMULATION_NOTE}</small>`,
  )
}

export function endPage(title: string): string {
  return page(title, '<p>You can close this window and go back to Quorvex.</p>')
}

export function termsPage(): string {
  return page(
    'Wallet terms of use',
    `<p>Your wallet holds your own money. Only you may add to it, and only from accounts in your name.</p>
    <p>Deposits and withdrawals have daily and weekly limits. Some payment methods charge a fee, which is shown before you pay.</p>
    <p>A deposit may take some days to clear. You can withdraw what has cleared.</p>
    <p>Your wallet PIN can’t be reset. Keep it to yourself.</p>
    <small>${SIMULATION_NOTE}</small>`,
  )
}

/**
 * The form has no action, so it posts to the address it was opened at, including the key in the
 * query. The browser sends only the pressed button's value as the answer. The fields are inserted
 * as HTML.
 */
function form(fields: string, yes: string, no: string): string {
  return `<form method="post">${fields}
    <button class="yes" name="answer" value="yes">${yes}</button>
    <button name="answer" value="no">${no}</button></form>`
}

/**
 * Only the title is escaped, since it can contain an account label: "A & B" becomes "A &#38; B".
 * The content goes in unchanged, so callers must escape any outside text they put there.
 */
function page(title: string, content: string): string {
  const heading = title.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)
  return `<!doctype html><html lang="en"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${heading}</title>
<style>${STYLE}</style></head><body><main><h1>${heading}</h1>${content}</main></body></html>`
}
