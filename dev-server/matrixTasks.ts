import { Refusal } from './reply'
import type { DevMatrixTask } from './seed/matrixTasks'
import type { DevMember } from './seed/members'

// What the server does with matrix tasks of both kinds.

/** The member's task of one kind, or of both, that a path or a body names. */
export function findTask<Task extends DevMatrixTask>(tasks: Task[], id: unknown): Task {
  const task = tasks.find((one) => one.id === Number(id))
  if (!task) throw new Refusal('矩阵不存在', 'There is no such matrix task')
  return task
}

/** The accounts of a task that the member still has, by platform. */
export function accountGroupsOf({ accounts }: DevMatrixTask, member: DevMember) {
  const entries = accounts.flatMap((entry) => {
    const account = member.accounts.find(({ id }) => id === entry.shortVideoAccountId)
    return account ? [{ entry, account }] : []
  })
  const platforms = [...new Set(entries.map(({ account }) => account.platform))]
  return platforms.map((platform) => ({
    platform,
    accounts: entries.filter(({ account }) => account.platform === platform),
  }))
}
