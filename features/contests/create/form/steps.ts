/*
 * Builds the wizard's steps in the order they are returned; only the label and hint of the second
 * step depend on the format.
 */
import type { CreateType } from './fields'

export type StepId = 'format' | 'contests' | 'rules' | 'review'

export type WizardStep = { id: StepId; label: string; hint: string }

/**
 * The id is left out because stepsFor sets it, so this step stays 'contests' whichever entry
 * supplies the text.
 */
const GAMES_STEPS: Record<CreateType | 'none', Omit<WizardStep, 'id'>> = {
  competition: { label: 'Selections', hint: 'What players are picking from' },
  squares: { label: 'Game', hint: 'The game this board scores against' },
  none: { label: 'Contests', hint: 'What this is played on' },
}

export function stepsFor(type: CreateType | undefined): WizardStep[] {
  return [
    { id: 'format', label: 'Format', hint: 'What kind of contest this is' },
    { id: 'contests', ...GAMES_STEPS[type ?? 'none'] },
    { id: 'rules', label: 'Rules', hint: 'Entry, capacity and who can join' },
    { id: 'review', label: 'Review', hint: 'Check it over, then open it' },
  ]
}
