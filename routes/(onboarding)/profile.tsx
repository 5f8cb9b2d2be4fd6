export { Onboarding as default } from '@quorvex/features/onboarding/wizard/Onboarding'
