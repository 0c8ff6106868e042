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
