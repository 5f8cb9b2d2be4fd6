import { Platform, type TextInputProps } from 'react-native'

/** Browsers and Android have different names for these fields. */
export const ADDRESS_AUTOFILL = Platform.select({
  web: { city: 'address-level2', state: 'address-level1' },
  default: { city: 'postal-address-locality', state: 'postal-address-region' },
}) as Record<'city' | 'state', TextInputProps['autoComplete']>
