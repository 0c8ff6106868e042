/*
 * Works out which table and account an order should be sent to, as its guests may have moved or
 * paid since. The open accounts and the ones the sale knew are gathered first, then cleared of the
 * sale's own earlier orders and redated where this device charged them late. whereItGoes judges
 * what is left, and its answer becomes either a changed copy of the order or a SaleWaits. The sale
 * itself isn't changed.
 */
import { serviceNow } from '@/core/dates/serviceClock';
import { unlessMissing } from '@/core/errors/unlessMissing';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { withGuestNotes } from '@/domain/orders/withGuestNotes';
import { accountsAt } from '../../requests/accountsAt';
import type { SendRequest } from '../../requests/serverRecords';
import type { QueuedSale } from '../storage/queuedSale';
import { isPlaced } from './isPlaced';
import { wasChargedBefore } from './lateCharges';
import { SaleWaits } from './SaleWaits';
import { wantedAt } from './unpaidOrder';
import { type Account, type Doubt, whereItGoes } from './whereItGoes';

const REPEATED: readonly Doubt[] = ['ordered again', 'paid since'];

/** The order for the table where its guests are by now. Throws where only people can tell. */
export async function atItsGuests(
  request: SendRequest,
  sale: QueuedSale,
): Promise<CreatePosOrderDto | undefined> {
  const { order, seat, replaced = [], shown } = sale;
  // Without a table there is nobody to look for, so the order goes as it is and nothing is
  // requested.
  if (!order?.tableId) return order;
  const { tableId, accounts } = await readAccounts(request, order, seat?.accountIds);
  const isOwn = ({ offlineId }: Account) => offlineId === order.offlineId;
  // Its answer got lost. Sent again, the service knows it.
  if (accounts.some(isOwn)) return order;
  // What the cart was sent as before it changed is cancelled.
  const isReplaced = ({ id, offlineId }: Account) =>
    replaced.some((one) => one.orderId === id || one.id === offlineId);
  // An account charged here before the sale may carry a later date at the service. With an order
  // wanted at 20:00 and an account dated 21:00, both its dates become 20:00, so it doesn't pass
  // for one opened after the order.
  const since = wantedAt(sale);
  const before = new Date(since).toISOString();
  const others = accounts
    .filter((account) => !isReplaced(account))
    .map((account) =>
      wasChargedBefore(account.id, sale)
        ? { ...account, createdAt: before, updatedAt: before }
        : account,
    );
  const place = whereItGoes({ since, now: serviceNow(), seat, dishes: order.items }, others);
  // Clears a joinExisting that the order may still carry.
  if (place.at === 'table') return { ...order, tableId, joinExisting: undefined };
  if (place.at === 'account') {
    const notes = withGuestNotes(order.notes, [place]);
    return { ...order, tableId: place.tableId, joinExisting: true, notes };
  }
  // It may have arrived, and been charged since.
  if (await isPlaced(request, sale)) return order;
  // hasLostGuests counts both obstacles, but only 'day' marks the order as too old.
  const obstacle = place.doubt === 'late' ? 'day' : 'account';
  const isRepeated = REPEATED.includes(place.doubt);
  throw new SaleWaits(doubtText(place.doubt, shown?.table), obstacle, { isRepeated });
}

/** With those that have moved since. */
async function readAccounts(
  request: SendRequest,
  order: CreatePosOrderDto,
  knownIds: readonly string[] = [],
) {
  const { tableId, accounts } = await accountsAt<Account>(request, order);
  // One at a time, skipping what the list already holds so that no account is judged twice.
  for (const id of knownIds) {
    if (accounts.some((account) => account.id === id)) continue;
    const known = await unlessMissing(request(`pos-orders/${id}`, 'GET'));
    if (known) accounts.push(known as Account);
  }
  return { tableId, accounts };
}

/**
 * The Record type makes the compiler ask for a text whenever Doubt gains a member.
 */
const doubtText = (doubt: Doubt, code?: string) => {
  const table = code ? `mesa ${code}` : 'mesa';
  const texts: Record<Doubt, string> = {
    paid: `La cuenta de la ${table} ya se cobró, sin este pedido`,
    'paid, and others': `La cuenta de la ${table} ya se cobró, sin este pedido, y ahora hay otra ahí`,
    'called off': `La cuenta de la ${table} ya se anuló`,
    gone: `La cuenta de la ${table} ya no está abierta ahí`,
    'ordered again': `Lo mismo se agregó después a la cuenta de la ${table}: si es este pedido, cancelalo`,
    'paid since': `La ${table} ya pagó después de este pedido: si lo pidieron de nuevo, cancelalo`,
    late: `Lo pidieron hace horas en la ${table}: puede que ya no estén ahí`,
    others: `La ${table} estaba libre, y ahora tiene una cuenta: puede ser de otra gente`,
  };
  return texts[doubt];
};
