import { Field, Icon } from '@quorvex/ui'
import type { ComponentProps } from 'react'

type PasswordFieldProps = Omit<ComponentProps<typeof Field>, 'autoComplete'> & {
  autoComplete: 'current-password' | 'new-password'
  isShown: boolean
  /** Omit it when the toggle of another field shows and hides this password too. */
  onToggle?: () => void
  /** For the toggle's label: "passwords" if it shows and hides more than one field. */
  toggledText?: 'password' | 'passwords'
}

export function PasswordField({
  isShown,
  onToggle,
  toggledText = 'password',
  ...fieldProps
}: PasswordFieldProps) {
  return (
    <Field
      autoCapitalize="none"
      autoCorrect={false}
      secureTextEntry={!isShown}
      trailing={
        onToggle && (
          <Icon.Button
            icon={isShown ? 'eye' : 'lock'}
            label={`${isShown ? 'Hide' : 'Show'} ${toggledText}`}
            size={18}
            color="textSecondary"
            reach={12}
            onPress={onToggle}
          />
        )
      }
      {...fieldProps}
    />
  )
}
