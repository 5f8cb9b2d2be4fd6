export { OnboardingLayout as default } from '@quorvex/shell/stacks'
