import { type DishWishes, wishesText, withOrderNote } from '@/domain/orders/dishWishes';
import { LATE_MS, offlineMarkOf, orderedAt, withoutOfflineMark } from '@/domain/orders/offlineMark';
import { isClosed, isPaid } from '@/domain/orders/orderActions';
import type { PosOrder, PosOrderItem, PosOrderItemDto } from '@/domain/orders/types';
import { withGuestNotes } from '@/domain/orders/withGuestNotes';
import { hasDishes } from '../../requests/hasDishes';
import type { Seat } from '../storage/queuedSale';

export type Account = Pick<
  PosOrder,
  'id' | 'status' | 'tableId' | 'total' | 'amountPaid' | 'createdAt' | 'updatedAt'
> & {
  offlineId?: string | null;
  notes?: string | null;
  items?: readonly Partial<Dish & Pick<PosOrderItem, 'createdAt'>>[];
};

type Dish = Pick<PosOrderItemDto, 'productId' | 'quantity'> & Partial<DishWishes>;

type Guests = {
  /** When they ordered. */
  since: number;
  now: number;
  /** What the device knew of their table then. */
  seat: Seat | undefined;
  dishes: readonly Dish[];
};

/** Why nobody but people can tell where an order goes. */
export type Doubt =
  | 'paid'
  | 'paid, and others'
  | 'called off'
  | 'gone'
  | 'others'
  | 'late'
  /** Whoever waits for their food in vain orders it again, from somebody who has a network. */
  | 'ordered again'
  | 'paid since';

type Place =
  | { at: 'table' }
  | { at: 'account'; tableId: string; notes?: string | null }
  | { at: 'nowhere'; doubt: Doubt };

/** Whoever has just ordered at a free table still sits there: a colleague took the rest of their order. */
const STILL_THERE_MS = 15 * 60_000;

/** Nobody waits for their food that long, and the next guests of a free table would find it on their bill. */
export const LONGEST_STAY_MS = 4 * 3_600_000;

/** It may have waited for the network, too. */
const openedAt = ({ createdAt, items = [] }: Account) =>
  Math.min(Date.parse(createdAt), ...items.map(({ notes }) => orderedAt(notes, createdAt)));

/**
 * Until when its guests may have sat there. What was paid without a network is dated later than that, and a refund
 * changes an account of last week.
 */
function lastSeenAt(account: Account) {
  const since = openedAt(account);
  const wasOffline = account.items?.some(({ notes }) => offlineMarkOf(notes));
  if (!isClosed(account.status) || wasOffline) return since;
  return Math.min(Date.parse(account.updatedAt), since + LONGEST_STAY_MS);
}

/**
 * Whether that was certainly after these guests have ordered: what waited for the network for a moment is dated later
 * than it happened.
 */
const isLater = (time: number, { since }: Guests) => time > since + LATE_MS;

/** Whether an account has got all these dishes since, from a device that could send them. */
function hasThemAgain({ items = [] }: Account, guests: Guests): boolean {
  const since = items.filter(
    ({ createdAt = '', notes }) => isLater(Date.parse(createdAt), guests) && !offlineMarkOf(notes),
  );
  return hasDishes({ items: since }, guests.dishes);
}

type Sent = Pick<Guests, 'since' | 'dishes'> & {
  /** What was said of all of them. Dishes that have joined an account tell it each. */
  notes?: string | null;
};

/**
 * Whether it has dishes like these that were ordered at the same time: they are dated so, or their notes say it. A
 * colleague may have entered them.
 */
export function hasGot(account: Account, { since, dishes, notes: said }: Sent): boolean {
  const told = withGuestNotes(said, [account]);
  const items = account.items?.filter(
    ({ createdAt = '', notes }) => Math.abs(orderedAt(notes, createdAt) - since) <= LATE_MS,
  );
  return hasDishes({ items }, dishes, (dish) => {
    const notes = withoutOfflineMark(wishesText(dish));
    return `${dish.productId} ${withOrderNote({ notes }, told).notes ?? ''}`;
  });
}

/**
 * Where the guests of an order are by now. `accounts` are those that it was meant for, what is open at its table,
 * and what was there of late.
 */
export function whereItGoes(guests: Guests, accounts: readonly Account[]): Place {
  const { since, now, seat } = guests;
  const isNamed = ({ id }: Account) => seat?.accountIds.includes(id) === true;
  // The device may not have heard of an account that was there before.
  const latest = since + (seat?.isTaken === false ? STILL_THERE_MS : 0);
  const isTheirs = (account: Account) => isNamed(account) || openedAt(account) <= latest;
  const open = accounts.filter(({ status }) => !isClosed(status));
  const owed = open.filter((account) => !isPaid(account));
  const over = accounts.filter(isNamed);
  // Of an account that the device has seen, it knows more.
  const isPaidSince =
    !seat?.isTaken &&
    accounts.some((account) => isPaid(account) && isLater(lastSeenAt(account), guests));
  const known = owed.find(isNamed) ?? (isPaidSince ? undefined : owed.find(isTheirs));
  if (known && hasThemAgain(known, guests)) return { at: 'nowhere', doubt: 'ordered again' };
  if (known?.tableId) return { at: 'account', tableId: known.tableId, notes: known.notes };

  if (over.some(isPaid)) {
    return { at: 'nowhere', doubt: owed.length > 0 ? 'paid, and others' : 'paid' };
  }
  if (over.length > 0) return { at: 'nowhere', doubt: 'called off' };
  if (isPaidSince) return { at: 'nowhere', doubt: 'paid since' };
  // Guests who pay first still sit there while the kitchen has their order.
  const [paidBefore] = open.filter(isTheirs);
  if (paidBefore?.tableId) {
    return { at: 'account', tableId: paidBefore.tableId, notes: paidBefore.notes };
  }
  if (open.length > 0) return { at: 'nowhere', doubt: 'others' };
  if (seat?.isTaken) return { at: 'nowhere', doubt: 'gone' };
  return now - since > LONGEST_STAY_MS ? { at: 'nowhere', doubt: 'late' } : { at: 'table' };
}
