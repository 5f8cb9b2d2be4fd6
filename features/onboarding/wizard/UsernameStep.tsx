/*
 * Asks for a username and shows while the player types whether it is available. The draft holds
 * the text, useAvailability reports on the trimmed name, and both the button and the keyboard's
 * submit key call submit, which saves the name and then moves on.
 */
import { isValidUsername, useAvailability } from '@quorvex/frame/profileRules'
import { Field, Icon, Text } from '@quorvex/ui'
import { StepPage, type StepProps } from './StepPage'
import { useStepWrite } from './useStepWrite'

export function UsernameStep({ wizard }: StepProps) {
  const { player, draft, edit, profile, next } = wizard
  const write = useStepWrite(profile.username)
  // The field drops everything except unaccented letters, digits and underscores, so "ana.r 7"
  // becomes "anar7". Trimming therefore matters only for a name that came from the profile and
  // wasn't edited.
  const username = draft.username.trim()
  // Upper and lower case count as different: changing "ana" to "Ana" is a change and is saved.
  const isUnchanged = username === player.username
  const { checking, available, taken } = useAvailability('username', username, isUnchanged)

  // A pending check doesn't block the player, because the service checks the name again when it is saved.
  const canContinue = isValidUsername(username) && !taken
  const submit = () => {
    // The submit key can call this while the button is disabled.
    if (!canContinue) return
    if (isUnchanged) next()
    else write.mutate(username, { onSuccess: next })
  }
  return (
    <StepPage
      write={write}
      title="Pick a username"
      text="This is how others see you. You can change it later."
      canContinue={canContinue}
      onContinue={submit}
    >
      <Field
        aria-label="Username"
        prefix={<Text color="textSecondary">@</Text>}
        placeholder="username"
        value={draft.username}
        onChangeText={typed => edit({ username: typed.replace(/\W/g, '') })}
        onSubmitEditing={submit}
        trailing={
          checking ? (
            <Text variant="caption" color="textSecondary">
              Checking…
            </Text>
          ) : taken ? (
            <Icon name="circle-alert" size={18} color="negative" />
          ) : (
            available && <Icon name="circle-check" size={18} color="positive" />
          )
        }
        error={taken ? 'That username is taken. Try another.' : undefined}
        hint={
          available && (
            <Text variant="caption" color="positive">{`@${username} is available.`}</Text>
          )
        }
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
      />
    </StepPage>
  )
}
