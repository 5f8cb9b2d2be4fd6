/** The colours from which the wallet's light and dark themes are built. */

export const brand = {
  cobalt: '#003566',
  midnight: '#002A51',
  midnightTopGradient: '#003a85',
  electric: '#005FB7',
  cyan: '#08A4BD',
  slate: '#6E8894',
  slateLight: '#B0C4D4',
  mint: '#B2F2D6',
  yellow: '#FFD60A',
  facebook: '#1877F2',
  new: '#264A6B',
  midnightLight: '#395983',
  electricLight: '#6CA0E0',
  successDark: '#395B4A',
  errorDark: '#5A2A2A',
}

/**
 * Gets darker as the number rises. `gray500` has the same value as `brand.slate` but is written
 * out again, so a change to one doesn't reach the other.
 */
export const neutral = {
  white: '#FFFFFF',
  gray50: '#FAFBFC',
  gray100: '#F2F5F7',
  gray200: '#E8ECEF',
  gray300: '#DAE1E4',
  gray400: '#B0BEC5',
  gray500: '#6E8894',
  gray600: '#4A5A65',
  gray700: '#37424A',
  gray800: '#222831',
  gray900: '#1A1E23',
  black: '#111111',
}

/**
 * `info` is read from `brand` when the module loads, so `brand` must be declared first.
 */
export const status = {
  success: '#7DCD85',
  successDark: '#4DBA58',
  error: '#D5573B',
  errorBright: '#FF4747',
  warning: '#FCA311',
  info: brand.electric,
}

/**
 * A faded value is mostly its colour at 0.4 opacity: #620AFF is 98,10,255. `tealFaded` has 0.25,
 * and `greenFaded` has the RGB of `status.success`.
 */
export const accent = {
  purple: '#620AFF',
  purpleFaded: 'rgba(98,10,255,0.4)',
  orange: '#FCA311',
  orangeFaded: 'rgba(252,163,17,0.4)',
  red: '#FF4747',
  redFaded: 'rgba(255,71,71,0.4)',
  green: '#4DBA58',
  greenFaded: 'rgba(125,205,133,0.4)',
  teal: '#05A4BD',
  tealFaded: 'rgba(5,164,189,0.25)',
}

export const incentive = {
  gold: '#AB9F5E',
  goldFaded: 'rgba(171,159,94, 0.1)',
  goldDark: '#8A7A4B',
  silver: '#C0C0C0',
  silverDark: '#9A9A9A',
  bronze: '#997840',
  bronzeDark: '#7A5F30',
}

/**
 * Lighter than the `brand` colours of the same names, so they aren't interchangeable.
 */
export const chart = { cyan: '#52BCD1', electric: '#4D8FCD' }

export const company = { paypal: '#FCBB32', paypalBlue: '#012169' }

/** The white values have half the opacity that their names say. */
export const alpha = {
  black10: 'rgba(0,0,0,0.1)',
  black25: 'rgba(0,0,0,0.25)',
  black50: 'rgba(0,0,0,0.5)',
  black75: 'rgba(0,0,0,0.75)',
  black90: 'rgba(0,0,0,0.9)',
  white10: 'rgba(255,255,255,0.05)',
  white20: 'rgba(255,255,255,0.1)',
  white30: 'rgba(255,255,255,0.15)',
  white50: 'rgba(255,255,255,0.5)',
  white75: 'rgba(255,255,255,0.75)',
}

/**
 * Keeps the groups apart, because some share keys: `brand.successDark` and `status.successDark`
 * are different colours.
 */
export const colors = { brand, neutral, status, accent, incentive, chart, company, alpha }
