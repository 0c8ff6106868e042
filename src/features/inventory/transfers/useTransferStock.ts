import { useState } from 'react';
import { readInTime } from '@/core/cache/readInTime';
import { mayBeDone } from '@/core/errors/failedWrite';
import { isOnItsWay } from '@/core/errors/unseenFailure';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { formatQuantity, plainQuantity } from '@/core/text/quantity';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useTransferInventory } from '@/domain/stock/branch-stock/branchStockWrites';
import { findBranchStock } from '@/domain/stock/branch-stock/findBranchStock';
import type { BranchStockRow } from '@/domain/stock/branch-stock/types';
import { transferProblem } from './transferProblem';

const UNTOUCHED = { branchId: '', quantity: '', reason: '' };

type Request = Parameters<ReturnType<typeof useTransferInventory>['mutateAsync']>[0];

export type TransferSource = {
  branchId: string;
  row: BranchStockRow;
  /** How the stock there was read. */
  reading: {
    isRefetchError: boolean;
    isFetching: boolean;
    refetch: () => Promise<unknown>;
  };
};

/** Sends a variant from one branch to another. */
export function useTransferStock({ branchId, row, reading }: TransferSource, onDone: () => void) {
  const { fields, change } = useRecordForm(UNTOUCHED);
  const { mutateAsync: transfer, error, isPending } = useTransferInventory(branchId);
  const { failure, refuse, send, isRunning } = useSheetWrites(onDone);
  const [stockBefore, setStockBefore] = useState(row.quantityOnHand);
  const isUncertain = !isPending && error !== null && mayBeDone(error);
  // Whether an unheard transfer was done shows in what is left, once that has been read.
  const isUnread = reading.isRefetchError || (isUncertain && reading.isFetching);
  const isStockOld = isUnread && !isRunning;

  function submit() {
    // By an old figure, a transfer whose answer was lost would seem not to have been done.
    if (isStockOld) return void reading.refetch();
    const problem = transferProblem(fields, row.quantityOnHand);
    if (problem) return refuse(problem);
    const request = {
      variantId: row.variantId,
      toLocationId: fields.branchId,
      quantity: plainQuantity(fields.quantity),
      reason: fields.reason.trim() || undefined,
    };
    void transferFrom(row, request);
  }

  async function transferFrom(source: BranchStockRow, request: Request) {
    let isUnheard = false;
    const write = () =>
      transfer(request).catch((error: unknown) => {
        isUnheard = mayBeDone(error) && !isOnItsWay(error);
        throw error;
      });
    await send(() => sendFrom(source, request, write), {
      failedText: 'No se pudo transferir.',
      startAnother: () => change({ quantity: '' }),
    });
    // What is left here tells more than the reason, and the form says so.
    if (isUnheard) refuse(null);
  }

  async function sendFrom(source: BranchStockRow, request: Request, write: () => Promise<boolean>) {
    // Sales since the list was read would pass for goods that were sent. Where it can't be read, nothing
    // is sent: people know then that nothing was done.
    const now = await readInTime(findBranchStock(branchId, request.variantId));
    setStockBefore(now?.quantityOnHand ?? source.quantityOnHand);
    const isHeard = await write();
    addToast(
      isHeard
        ? { title: 'Transferencia realizada', color: 'success' }
        : {
            title: 'La transferencia figura hecha',
            description: `No llegó la respuesta, pero salieron ${formatQuantity(request.quantity)} hacia la otra sucursal. Si alguien más envió lo mismo recién, revisá que estén las dos.`,
            color: 'warning',
            timeout: 0,
          },
    );
  }

  return {
    fields,
    change,
    failure,
    /** Nobody knows whether the last attempt was done: what is left here tells. */
    isUncertain,
    /** What there was here when the last attempt began. */
    stockBefore,
    /** It could not be read again, which comes before the next attempt. */
    isStockOld,
    isPending: isRunning,
    submit,
  };
}
