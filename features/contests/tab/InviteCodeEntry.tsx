/*
 * Takes a typed invite code, looks it up and hands the contest it belongs to over to the caller,
 * which decides where to go. The field and the button share one find function and one request, so
 * both show that it is under way, and a failure is explained below the field.
 */
import type { EngagementRecord } from '@quorvex/api'
import { useResolveCode } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Card, Field, Fieldset, HStack, Text } from '@quorvex/ui'
import { useState } from 'react'

const UNKNOWN_CODE = "We couldn't find a contest with that code. Check it and try again."

/** Finds a private contest by its invite code, because Discover doesn't list private contests. */
export function InviteCodeEntry({ onFound }: { onFound: (engagement: EngagementRecord) => void }) {
  const [code, setCode] = useState('')
  const resolve = useResolveCode()
  const find = () => {
    // The button is disabled for a blank code, but the keyboard's go key still gets here, so the
    // check is needed again.
    if (!code.trim()) return
    resolve.mutate(code, {
      onSuccess: ({ engagement }) => {
        // An answer without a contest leaves the text in the field and opens nothing.
        if (!engagement) return
        // Emptied on success only. After an error the code stays, so that the player can correct
        // it.
        setCode('')
        onFound(engagement)
      },
    })
  }
  return (
    <Card title="Have an invite code?" gap="md" testID="invite-code-entry">
      <Text color="textSecondary">
        Private contests don't show up in Discover — enter the code to find one.
      </Text>
      <HStack gap="sm" align="flex-start">
        <Fieldset isSending={resolve.isPending} flex={1}>
          <Field
            aria-label="Invite code"
            placeholder="1042713"
            value={code}
            onChangeText={setCode}
            autoCapitalize="characters"
            autoCorrect={false}
            // Longer than any code. Stops long texts that were pasted by mistake.
            maxLength={100}
            returnKeyType="go"
            onSubmitEditing={find}
            error={resolve.error ? reasonOf(resolve.error) : undefined}
            testID="invite-code-input"
          />
        </Fieldset>
        <Button
          title="Find"
          loading={resolve.isPending}
          disabled={!code.trim()}
          onPress={find}
          // Keeps the button level with the field when an error appears below the field.
          style={{ alignSelf: 'flex-start', marginTop: 2 }}
          testID="invite-code-submit"
        />
      </HStack>
    </Card>
  )
}

/**
 * A message that contains "no engagement", in upper or lower case, is replaced by words that a
 * player understands. Any other message is shown as errorMessage gives it.
 */
function reasonOf(error: Error): string {
  const reason = errorMessage(error)
  return /no engagement/i.test(reason) ? UNKNOWN_CODE : reason
}
