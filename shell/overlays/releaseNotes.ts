/** Shown once after an update of the app. Changing `version` shows them again. */
export const RELEASE_NOTES = {
  version: '2026.09.23.1',
  title: 'Welcome to the new Quorvex',
  items: [
    'Quorvex is rebuilt from the ground up: faster to open, smoother to use.',
    'The markets board shows every game of a league, with live prices.',
    'Tournaments and futures now have a place of their own in each league.',
    'Sell a position whenever someone bids for it, all of it or a part.',
    'The new order ticket tells what fills at once and what waits.',
    'Your trading history has a calendar of every day’s profit and loss.',
    'See your head-to-head record against any player you’ve challenged.',
    'Player profiles show how someone trades and whom they follow.',
    'Order books show what is offered and bid at every price.',
  ],
}
