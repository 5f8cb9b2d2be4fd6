import { matchContactsV2 } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { addressBook } from '@quorvex/platform/contacts'
import { hashContacts } from './digests'

/** Finds players among the contacts on the phone. The hashes of the contacts aren't kept afterwards. */
export function useContactCheck() {
  return useWrite({
    mutationFn: async () => {
      const { phones, emails, considered } = await hashContacts((await addressBook?.read()) ?? [])
      const hasAny = phones.length + emails.length > 0
      const { matches = [] } = hasAny ? await matchContactsV2(phones, emails) : {}
      return { matches, considered }
    },
    meta: { errorTitle: 'Could not check your contacts' },
  })
}
