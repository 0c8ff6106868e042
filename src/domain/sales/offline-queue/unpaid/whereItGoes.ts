import { isClosed, isPaid } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import type { Seat } from '../queuedSale';

export type Account = Pick<
  PosOrder,
  'id' | 'status' | 'tableId' | 'total' | 'amountPaid' | 'createdAt'
> & { offlineId?: string | null };

type Guests = {
  /** When they ordered. */
  since: number;
  /** What the device knew of their table then. */
  seat: Seat | undefined;
};

/** Why nobody but people can tell where an order goes. */
export type Doubt = 'paid' | 'called off' | 'gone' | 'others';

type Place = { at: 'table' } | { at: 'account'; tableId: string } | { at: 'nowhere'; doubt: Doubt };

/**
 * Where the guests of an order are by now. `accounts` are those that it was meant for, and what is open at its
 * table.
 */
export function whereItGoes({ since, seat }: Guests, accounts: readonly Account[]): Place {
  const isNamed = ({ id }: Account) => seat?.accountIds.includes(id) === true;
  // The device may not have heard of an account that was there before.
  const isTheirs = (account: Account) => isNamed(account) || Date.parse(account.createdAt) <= since;
  const open = accounts.filter(({ status }) => !isClosed(status));
  const owed = open.filter((account) => !isPaid(account));
  const known = owed.find(isNamed) ?? owed.find(isTheirs);
  if (known?.tableId) return { at: 'account', tableId: known.tableId };

  const over = accounts.filter(isNamed);
  if (over.some(isPaid)) return { at: 'nowhere', doubt: 'paid' };
  if (over.length > 0) return { at: 'nowhere', doubt: 'called off' };
  // Guests who pay first still sit there while the kitchen has their order.
  const [paidBefore] = open.filter(isTheirs);
  if (paidBefore?.tableId) return { at: 'account', tableId: paidBefore.tableId };
  if (open.length > 0) return { at: 'nowhere', doubt: 'others' };
  return seat?.isTaken ? { at: 'nowhere', doubt: 'gone' } : { at: 'table' };
}
