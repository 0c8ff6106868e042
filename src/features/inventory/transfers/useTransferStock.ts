import { useState } from 'react';
import { isUnanswered } from '@/core/errors/httpStatus';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { plainQuantity } from '@/core/text/quantity';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useTransferInventory } from '@/domain/stock/branch-stock/branchStockWrites';
import type { BranchStockRow } from '@/domain/stock/branch-stock/types';
import { transferProblem } from './transferProblem';

const UNTOUCHED = { branchId: '', quantity: '', reason: '' };

/** Sends a variant from one branch to another. */
export function useTransferStock(sourceId: string, row: BranchStockRow, onDone: () => void) {
  const { fields, change } = useRecordForm(UNTOUCHED);
  const { mutateAsync: transfer, error, isPending } = useTransferInventory(sourceId);
  const { failure, refuse, send, isRunning } = useSheetWrites(onDone);
  const [stockBefore, setStockBefore] = useState(row.quantityOnHand);

  function submit() {
    const problem = transferProblem(fields, row.quantityOnHand);
    if (problem) return refuse(problem);
    const request = {
      variantId: row.variantId,
      toLocationId: fields.branchId,
      quantity: plainQuantity(fields.quantity),
      reason: fields.reason.trim() || undefined,
    };
    setStockBefore(row.quantityOnHand);
    void send(() => transfer(request), {
      doneText: 'Transferencia realizada',
      failedText: 'No se pudo transferir.',
    });
  }

  return {
    fields,
    change,
    failure,
    /** Nobody knows whether the last attempt was done: what is left here tells. */
    isUncertain: !isPending && error !== null && isUnanswered(error),
    /** What there was here when the last attempt began. */
    stockBefore,
    isPending: isRunning,
    submit,
  };
}
