import type { OfflineSale } from './offlineSales';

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
  /** It can't go up as it is. */
  | 'by whoever may void'
  /** It goes up like any other sale, and is taken back there. */
  | 'by nobody';

export function discardingOf(
  sale: Pick<OfflineSale, 'payments' | 'paper' | 'isRefused' | 'isRepeated' | 'obstacle'>,
): Discarding {
  const isServed = sale.payments.length > 0 || sale.paper !== 'none';
  if (!isServed || sale.isRepeated) return 'by whoever decides';
  const waitsForOthers = sale.obstacle === 'other till';
  return sale.isRefused && !waitsForOthers ? 'by whoever may void' : 'by nobody';
}
