import { Platform, type TextInputProps } from 'react-native'

/** Browsers have names of their own for these. */
export const ADDRESS_AUTOFILL = Platform.select({
  web: { city: 'address-level2', state: 'address-level1' },
  default: { city: 'postal-address-locality', state: 'postal-address-region' },
}) as Record<'city' | 'state', TextInputProps['autoComplete']>
