/** The question before an auction is closed that leaves nothing to play for. */
export const callingOff = (reason: string) => ({
  title: 'Call this contest off?',
  message: `${reason} Closing the auction now cancels the contest for everybody, and what they paid goes back. This cannot be undone.`,
  confirmLabel: 'Call it off',
  cancelLabel: 'Keep it open',
  destructive: true,
})
