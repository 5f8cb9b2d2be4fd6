import { create } from 'zustand'

type TourStore = { requested: boolean; open: () => void; close: () => void }

/** Lets any screen show the welcome tour again. */
export const useTourStore = create<TourStore>()(set => ({
  requested: false,
  open: () => set({ requested: true }),
  close: () => set({ requested: false }),
}))
