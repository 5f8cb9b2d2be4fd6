import type { Control } from './sight'

/** What a player wants, as the names of what they would press next, wherever they are. */
type Intention = { wants: string; weight: number; looksFor: RegExp }

export const INTENTIONS: Intention[] = [
  {
    wants: 'to buy',
    weight: 5,
    looksFor:
      /^Markets$|View game|¢|^\+?\$\d+$|^Max$|stake|Review|^Buy|^Place|^Confirm|^Bet|Offer|Done|Continue/i,
  },
  {
    wants: 'to sell or cancel',
    weight: 3,
    looksFor: /^Portfolio$|^Working|^Positions|order|Sell|Cash out|Cancel|Confirm|^Max$|Done|Yes/i,
  },
  {
    wants: 'to play a contest',
    weight: 4,
    looksFor:
      /^Contests$|Discover|Browse contests|competition|squares|bracket|calcutta|flash|poll|^Join|Pick|Square|Bid|Stake|Save|Answer|Enter|Pay|Seven|Six|They/i,
  },
  {
    wants: 'to make a contest',
    weight: 2,
    looksFor:
      /^Contests$|Create|New contest|Pick'em|Squares|Bracket|Calcutta|Flash|Trivia|Continue|Next|Add|Open|Select|Review|Name|Title|Invite/i,
  },
  {
    wants: 'to put money in',
    weight: 2,
    looksFor:
      /Open your wallet|^Wallet|Deposit|Add funds|Add money|card|bank|^\$\d+|Continue|Confirm|Amount|PIN|Unlock|Done/i,
  },
  {
    wants: 'to take money out',
    weight: 2,
    looksFor:
      /Open your wallet|^Wallet|Withdraw|Cash out|bank|^\$\d+|Continue|Confirm|Amount|PIN|Unlock|Done|Activity|Cancel/i,
  },
  {
    wants: 'to find people',
    weight: 2,
    looksFor:
      /^You|Activity|Follow|Groups|Find friends|Network|Profile|Comment|Post|Send|Like|Reply|Chat|Share|Join|Invite/i,
  },
  {
    wants: 'to challenge somebody',
    weight: 2,
    looksFor:
      /Challenge|^You|Accept|Decline|Respond|opponent|¢|^\$\d+|Send|Place|Withdraw|Find a game/i,
  },
  {
    wants: 'to find something out',
    weight: 2,
    looksFor:
      /^You|Account|Settings|Guide|Help|History|Notifications|Privacy|Appearance|odds|Limits|Rules|Learn|How|Month|Details|About/i,
  },
]

export const serves = ({ looksFor }: Intention, { name }: Control) => looksFor.test(name)

export type { Intention }
