/*
 * Keeps the member's bank cards and names the banks to choose from. Adding and editing first check
 * the details, then clear the default mark on the stored cards if the new details claim it, and
 * only then store the card.
 */
import type { Hono } from 'hono'
import type { BankAccount } from '../../src/types/wallet'
import { ok, Refusal } from '../reply'
import { BANKS } from '../seed/cards'
import type { DevMember } from '../seed/members'
import { signedIn, type World } from '../world'

/** The bank cards to which the member's money is paid out. */
export function cardRoutes(app: Hono, world: World): void {
  app.get('/bankAccount/bank/list', (c) => ok(c, BANKS))
  app.get('/bankAccount/list', (c) => ok(c, signedIn(c, world).cards))

  app.post('/bankAccount/add', async (c) => {
    const member = signedIn(c, world)
    const card = await c.req.json<BankAccount>()
    checkCard(member, card)
    // Comes after the check, so that a refused card does not cost the old default its mark, and
    // before the push, so that the new card keeps its own.
    keepDefault(member, card)
    member.cards.push({ ...card, id: world.newId() })
    return ok(c)
  })

  app.post('/bankAccount/edit', async (c) => {
    const member = signedIn(c, world)
    const card = await c.req.json<BankAccount>()
    const stored = cardOf(member, card.id)
    checkCard(member, card)
    keepDefault(member, card)
    Object.assign(stored, card)
    return ok(c)
  })

  app.post('/bankAccount/delete', (c) => {
    const member = signedIn(c, world)
    const card = cardOf(member, c.req.query('id'))
    // This puts a new array in place of the old one, so a list taken from the member earlier still
    // holds the card.
    member.cards = member.cards.filter((one) => one !== card)
    return ok(c)
  })
}

/**
 * The id may be a number or, as from a query, text. An undefined one becomes NaN, which matches no
 * card and is refused.
 */
export function cardOf({ cards }: DevMember, id: unknown): BankAccount {
  const card = cards.find((one) => one.id === Number(id))
  if (!card) throw new Refusal('银行卡不存在', 'There is no such bank card')
  return card
}

function checkCard({ cards }: DevMember, { id, accountNumber, bankName }: BankAccount): void {
  if (!/^\S{16,19}$/.test(accountNumber) || !BANKS.includes(bankName))
    throw new Refusal('银行卡信息错误', 'These card details are not valid')
  // Comparing the ids lets an edited card keep its own number.
  if (cards.some((one) => one.accountNumber === accountNumber && one.id !== id))
    throw new Refusal('该银行卡已添加', 'This card has been added already')
}

/** There is one default card at most. */
function keepDefault({ cards }: DevMember, { receiveDefault }: BankAccount): void {
  if (receiveDefault === 1) for (const card of cards) card.receiveDefault = 0
}
