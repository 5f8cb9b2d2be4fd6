/** Signing in and out, and the form components that other screens with codes and passwords reuse. */

export { OTP_LENGTH, OtpField } from './fields/OtpField'
export { PasswordField } from './fields/PasswordField'
export { PasswordRules } from './fields/PasswordRules'
export { passwordMeetsRules, passwordProblem } from './fields/passwords'
export { ResendButton } from './fields/ResendButton'
export { useResendCooldown } from './fields/useResendCooldown'
export { safeNextPath } from './nextPath'
export { FormPage } from './screens/FormPage'
export { LeaveButton } from './screens/LeaveButton'
export { useReturnToApp } from './useReturnToApp'
export { useSignOut } from './useSignOut'
