/*
 * Offers the actions on one member: switching the admin role, handing over ownership and removing
 * them. The role change is sent at once and closes the sheet, while the other two close it first
 * and then ask for confirmation. The dialogs and mutations belong to this component and not to the
 * sheet's content, so the parent must keep it mounted after the sheet has closed.
 */
import type { Id } from '@quorvex/api'
import { handoffToSheet, useConfirm } from '@quorvex/frame'
import { Button, Sheet, VStack } from '@quorvex/ui'
import {
  useGroupMembers,
  useRemoveMember,
  useSetMemberRole,
  useTransferOwnership,
} from '../queries'
import type { ManagedMember } from './MemberRow'

type ManageMemberSheetProps = {
  groupId: Id
  managed: ManagedMember
  /** Only the owner may change roles. Admins may only remove members. */
  isOwner: boolean
  visible: boolean
  onClose: () => void
}

export function ManageMemberSheet({
  groupId,
  managed: { member, name },
  isOwner,
  visible,
  onClose,
}: ManageMemberSheetProps) {
  const { player_id } = member
  const members = useGroupMembers(groupId)
  // The member passed in was captured when the row was pressed and may be outdated, so the role is
  // read from the current list. After "Make admin" the captured role can still be "member" while
  // the list says "admin". The captured one is used only while the list has no such member.
  const { role } = members.data?.find(each => each.player_id === player_id) ?? member
  const confirm = useConfirm()
  const setRole = useSetMemberRole(groupId)
  const remove = useRemoveMember(groupId)
  const transfer = useTransferOwnership(groupId)

  const changeRole = () => {
    // Any role other than "admin" is switched to "admin", so the role must be up to date when this
    // runs.
    setRole.mutate({ playerId: player_id, role: role === 'admin' ? 'member' : 'admin' })
    onClose()
  }
  // Nothing is sent unless the dialog is confirmed; the same holds for removing.
  const askToTransfer = async () => {
    const isSure = await confirm({
      title: `Make ${name} the owner?`,
      message: `You become an admin. Only ${name} will be able to delete the group or change roles, and only they can hand ownership back.`,
      confirmLabel: 'Transfer ownership',
      destructive: true,
    })
    if (isSure) transfer.mutate(player_id)
  }
  const askToRemove = async () => {
    const isSure = await confirm({
      title: `Remove ${name}?`,
      message:
        "They lose access to this group's contests and standings, and cannot rejoin with the invite code.",
      confirmLabel: 'Remove',
      destructive: true,
    })
    if (isSure) remove.mutate(player_id)
  }
  const closeAndAsk = (ask: () => Promise<void>) => {
    // Closing comes first, so the sheet is already on its way out when the dialog is requested.
    onClose()
    handoffToSheet(() => void ask())
  }

  return (
    <Sheet visible={visible} onClose={onClose} title={name} size="compact">
      <VStack gap="sm">
        {isOwner && (
          <>
            <Button
              title={role === 'admin' ? 'Remove as admin' : 'Make admin'}
              variant="secondary"
              fullWidth
              // Disabled until the member's current role is known, because the press reverses it.
              disabled={setRole.chosen?.playerId === player_id || members.isFetching}
              onPress={changeRole}
            />
            <Button
              title="Make owner"
              variant="secondary"
              fullWidth
              onPress={() => closeAndAsk(askToTransfer)}
            />
          </>
        )}
        <Button
          title="Remove from group"
          variant="destructive"
          fullWidth
          onPress={() => closeAndAsk(askToRemove)}
        />
      </VStack>
    </Sheet>
  )
}
