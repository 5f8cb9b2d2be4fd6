/*
 * Holds the content of the friend search sheet, which shows one of three views: the username
 * search, the explanation before the contacts are read, or the result of the check. Which one
 * depends on isSearching and on the state of the check, both owned by FindFriendsRow. Allowing
 * access starts the check, which ends its idle state and so replaces the explanation with the
 * result.
 */
import { errorMessage } from '@quorvex/frame/queries'
import { EmptyState, Sheet, Skeleton, Text, VStack } from '@quorvex/ui'
import { MatchRow } from '../MatchRow'
import { UsernameSearch } from '../UsernameSearch'
import { ContactsPrimer } from './ContactsPrimer'
import type { useContactCheck } from './useContactCheck'
import { useContactsPermission } from './useContactsPermission'

type FindFriendsSheetProps = {
  visible: boolean
  onClose: () => void
  check: ReturnType<typeof useContactCheck>
  isSearching: boolean
  onSearch: () => void
}

export function FindFriendsSheet({
  visible,
  onClose,
  check,
  isSearching,
  onSearch,
}: FindFriendsSheetProps) {
  const { access, request, openSettings } = useContactsPermission()
  // Idle means that no check has been started, or that a failed one was reset. The search takes
  // precedence over the other two views.
  const showsPrimer = check.isIdle && !isSearching
  const allow = async () => {
    const answer = await request()
    // Uses the answer from the request and not access, which still has the value from the render
    // in which the button was pressed. Limited access is enough for a check of the shared
    // contacts. Any other answer closes the sheet.
    if (answer === 'granted' || answer === 'limited') return check.mutate()
    onClose()
  }
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title={showsPrimer ? 'Find your friends' : 'Friends on Quorvex'}
      size="tall"
    >
      {isSearching && <UsernameSearch onLeave={onClose} />}
      {showsPrimer && (
        <ContactsPrimer
          access={access}
          onAllow={() => void allow()}
          onDecline={onClose}
          onSearch={onSearch}
          onOpenSettings={openSettings}
        />
      )}
      {!isSearching && !showsPrimer && (
        <CheckResult check={check} isPartial={access === 'limited'} />
      )}
    </Sheet>
  )
}

type CheckResultProps = {
  check: FindFriendsSheetProps['check']
  /** The player has given the app access to only some of the contacts. */
  isPartial: boolean
}

/**
 * Handles the error first, because a failed check has no data either and would otherwise look like
 * one that is still loading.
 */
function CheckResult({ check, isPartial }: CheckResultProps) {
  if (check.isError) {
    return (
      <EmptyState
        title="Could not check your contacts"
        description={errorMessage(check.error)}
        onRetry={() => check.mutate()}
      />
    )
  }
  if (!check.data) return <Skeleton.List count={4} height={56} />

  const { matches, considered } = check.data
  if (matches.length === 0) {
    // Gives "1 contact" or "12 contacts". With 0 contacts read, the description below leaves the
    // number out.
    const contacts = `${considered} ${considered === 1 ? 'contact' : 'contacts'}`
    return (
      <EmptyState
        icon="message-circle"
        title="No one yet"
        description={
          considered > 0
            ? `We checked ${contacts} and none of them have an account yet.`
            : 'None of your contacts have an account yet.'
        }
      />
    )
  }
  return (
    <VStack>
      <Text variant="caption" color="textSecondary">
        {`${matches.length} of your contacts ${matches.length === 1 ? 'is' : 'are'} here`}
        {isPartial && ' · from the contacts you shared'}
      </Text>
      {matches.map(match => (
        <MatchRow key={match.player_id} player={match} />
      ))}
    </VStack>
  )
}
