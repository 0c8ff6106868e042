import type { OfflineSale } from './offlineSales';
import { hasLostGuests } from './unpaid/unpaidOrder';

/** Whoever has the list of unsent sales in front of them. */
export type Reader = {
  id: string | undefined;
  /** The till that they sell on. */
  tillId: string | undefined;
  /** Whether the branch leaves its money to them. */
  takesMoney: boolean;
  /** Whether they answer for everybody's tills. */
  isSupervisor: boolean;
};

/**
 * Whether somebody may decide what becomes of a sale: whoever answers for its money, or who takes money at
 * its till. The queue holds the only record of it.
 */
export function mayDecide({ owner, tillId }: OfflineSale, reader: Reader): boolean {
  if (owner && owner.id === reader.id) return true;
  const isAtItsTill = owner === undefined || tillId === reader.tillId;
  return reader.takesMoney && (reader.isSupervisor || isAtItsTill);
}

/** What the service doesn't get leaves no trace, so that not everybody may discard it. */
type Discarding =
  | 'by whoever decides'
  /** The service won't take it. */
  | 'by whoever may void'
  /** It goes up like any other sale, and is taken back there. */
  | 'by nobody';

export function discardingOf(
  sale: Pick<OfflineSale, 'payments' | 'paper' | 'isRefused' | 'obstacle'>,
): Discarding {
  const isServed = sale.payments.length > 0 || sale.paper !== 'none';
  // What the device holds back itself may be on its guests' account already.
  if (!isServed || hasLostGuests(sale)) return 'by whoever decides';
  const waitsForOthers = sale.obstacle === 'other till';
  return sale.isRefused && !waitsForOthers ? 'by whoever may void' : 'by nobody';
}
