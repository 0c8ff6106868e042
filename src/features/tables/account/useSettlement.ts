import { isTurnedAway, mayBeDone, mayPassLater } from '@/core/errors/failedWrite';
import type { PosOrder } from '@/domain/orders/types';
import { findSettlement, type TableSettlement } from '@/domain/room/tables/settleTable';
import { useSettleTable } from '@/domain/room/tables/tableQueries';
import type { SettleTableResult } from '@/domain/room/tables/types';
import {
  noteChargeFirst,
  noteUnheardCharge,
  type TableCharge,
  unheardChargeOf,
} from '@/domain/sales/payments/unheardTables';
import { failuresLeft } from './tableAccount';

/** A charge of the table, and what came of it. */
export type HeardCharge = { charge: TableCharge; answer: SettleTableResult };

/** Sends the charges of a table, and finds out what became of those that had no answer. */
export function useSettlement(tableId: string) {
  const { mutateAsync: settle } = useSettleTable();

  /** What the last one without an answer has paid after all, also before the sheet or the app was closed. */
  async function findEarlier(): Promise<HeardCharge | null> {
    const charge = unheardChargeOf(tableId);
    const answer =
      charge &&
      (await findSettlement(charge).catch((error: unknown) => {
        if (mayPassLater(error)) throw error;
        // Nobody here may see those orders any more.
        return null;
      }));
    return answer ? { charge, answer } : null;
  }

  /** Answers with an earlier one where that turns out to be the reason of a refusal. */
  async function send(
    charge: TableCharge,
    account: Omit<TableSettlement, 'payment'>,
  ): Promise<HeardCharge> {
    const earlier = unheardChargeOf(tableId) ?? null;
    await noteChargeFirst(tableId, charge);
    try {
      return { charge, answer: await settle({ ...account, payment: charge.payment }) };
    } catch (error) {
      if (mayBeDone(error)) throw error;
      // A request that nobody waited for any more may have arrived just before this one.
      const late = earlier && (await findSettlement(earlier).catch(() => null));
      if (late) return { charge: earlier, answer: late };
      noteUnheardCharge(tableId, isTurnedAway(error) ? earlier : null);
      throw error;
    }
  }

  /** Of the orders that weren't paid a moment ago, the request may have been on its way. */
  async function hearAgain({ charge, answer }: HeardCharge, left: readonly PosOrder[] | null) {
    if (!left || failuresLeft(answer.failed, left).length === answer.failed.length) return answer;
    return { ...answer, ...(await findSettlement(charge)) };
  }

  return { findEarlier, send, hearAgain };
}
