export { OnboardingLayout as default } from '@quorvex/frame/shell/stacks'
