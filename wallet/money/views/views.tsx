/*
 * Maps each kind of wallet page to the component that shows it. The mapped type makes the compiler
 * demand an entry for every ViewKind, with a component that takes that kind's props. React's lazy
 * expects a module with a default export, so each loader wraps a named export as one. The
 * components suspend while loading, so they need a Suspense boundary above them.
 */
import { type ComponentType, lazy } from 'react'
import type { ViewKind, ViewProps } from './viewProps'

/** Each page's code loads when the page is first opened. */
export const VIEWS: { [Kind in ViewKind]: ComponentType<ViewProps<Kind>> } = {
  checkout: lazy(async () => ({ default: (await import('./CheckoutView')).CheckoutView })),
  'add-account': lazy(async () => ({
    default: (await import('../methods/adding/AddAccount')).AddAccount,
  })),
  'add-card': lazy(async () => ({ default: (await import('../methods/cards/AddCard')).AddCard })),
  'add-ach': lazy(async () => ({ default: (await import('../methods/adding/AddBank')).AddBank })),
  'verify-ach': lazy(async () => ({
    default: (await import('../methods/adding/VerifyBank')).VerifyBank,
  })),
  'add-crypto': lazy(async () => ({
    default: (await import('../methods/adding/AddCrypto')).AddCrypto,
  })),
  account: lazy(async () => ({
    default: (await import('../methods/account/AccountPage')).AccountPage,
  })),
  'account-limit': lazy(async () => ({
    default: (await import('../methods/restraints/AccountLimit')).AccountLimit,
  })),
  'account-snooze': lazy(async () => ({
    default: (await import('../methods/restraints/AccountSnooze')).AccountSnooze,
  })),
  'add-address': lazy(async () => ({
    default: (await import('../methods/addresses/AddAddress')).AddAddress,
  })),
  'link-bank': lazy(async () => ({ default: (await import('./LinkBank')).LinkBank })),
  activity: lazy(limitsAndActivity),
  limits: lazy(limitsAndActivity),
}

/**
 * Shared by two entries: the component picks its page from the kind prop.
 */
async function limitsAndActivity() {
  return { default: (await import('./LimitsAndActivity')).LimitsAndActivity }
}
