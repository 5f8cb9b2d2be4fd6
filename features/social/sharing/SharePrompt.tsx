import { Button, Card, HStack, Icon, Text } from '@quorvex/ui'
import type { ShareContent } from './shareContent'
import { type ShareExtras, useShareActivity } from './shareLinks'
import { useShareDismissals } from './useShareDismissals'

type SharePromptProps = {
  kind: string
  id: string
  content: ShareContent
  /** The key under which the player's answer is stored, if not by `kind` and `id`. */
  subjectKey?: string
  extra?: ShareExtras
}

const PROMPTS: Record<ShareContent['tone'], string> = {
  win: 'Send this to someone.',
  live: 'Looking for the other side? Send it out.',
  lose: 'Share how this went.',
  neutral: 'Share how this went.',
}

/** Suggests sharing something. Disappears for good when the player has shared it or pressed "Not now". */
export function SharePrompt({ kind, id, content, subjectKey, extra }: SharePromptProps) {
  const { isMuted, dismiss, markShared } = useShareDismissals()
  const shareActivity = useShareActivity()
  const subject = subjectKey ?? `${kind}:${id}`
  if (isMuted(subject)) return null

  const share = () => {
    markShared(subject)
    void shareActivity({ kind, id, content, extra })
  }
  return (
    <Card tone="sunken" gap="md">
      <HStack gap="sm">
        <Icon name="share" size={16} color="textSecondary" />
        <Text style={{ flex: 1 }}>{PROMPTS[content.tone]}</Text>
      </HStack>
      <HStack gap="sm">
        <Button title="Share" variant="save" onPress={share} style={{ flex: 1 }} />
        <Button title="Not now" variant="secondary" onPress={() => dismiss(subject)} />
      </HStack>
    </Card>
  )
}
