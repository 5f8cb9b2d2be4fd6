/** Keeps the latest requests or socket frames, numbered, so that a test can read those since a certain one. */
export class Journal<Entry extends object> {
  private entries: (Entry & { seq: number })[] = []
  private last = 0

  constructor(private maxEntries = 5_000) {}

  add(entry: Entry) {
    this.last += 1
    this.entries.push({ seq: this.last, ...entry })
    if (this.entries.length > this.maxEntries) this.entries.shift()
  }

  since(seq: number) {
    return this.entries.filter(entry => entry.seq > seq)
  }
}
