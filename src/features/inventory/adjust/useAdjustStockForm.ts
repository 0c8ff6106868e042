import { useRecordForm } from '@/core/forms/useRecordForm';
import { plainQuantity } from '@/core/text/quantity';
import { useAttempt } from '@/core/writes/useAttempt';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { useUnitBeside } from '@/domain/stock/inventory/useUnitBeside';
import { NO_AMOUNT, NO_COUNT, typedAmount } from './typedAmount';
import { useAdjustItem } from './useAdjustItem';

type Fields = {
  mode: 'adjust' | 'count';
  direction: 'add' | 'subtract';
  type: 'MANUAL_ADJUSTMENT' | 'WASTE_WRITE_OFF';
  amount: string;
  note: string;
};

const UNTOUCHED: Fields = {
  mode: 'adjust',
  direction: 'add',
  type: 'MANUAL_ADJUSTMENT',
  amount: '',
  note: '',
};

export function useAdjustStockForm(item: InventoryItem, onDone: () => void) {
  const { id, name } = item;
  const { fields, change } = useRecordForm(UNTOUCHED);
  const { unit, confirm } = useUnitBeside(item, fields.amount, () => change({ amount: '' }));
  const submit = useAdjustItem(id);
  const attemptAt = useAttempt();
  const { failure, refuse, send, isRunning } = useSheetWrites(onDone);

  function save() {
    const { mode, direction, type, note } = fields;
    const isCount = mode === 'count';
    const amount = isCount ? plainQuantity(fields.amount) : typedAmount(fields.amount);
    if (!amount) return refuse(isCount ? NO_COUNT : NO_AMOUNT);
    const isLess = !isCount && direction === 'subtract';
    const stockChange = {
      mode,
      type,
      amount: isLess ? `-${amount}` : amount,
      notes: note.trim() || undefined,
    };
    const submitConfirmed = async () => {
      await confirm();
      await submit({ ...stockChange, attempt: attemptAt(stockChange) });
    };
    void send(submitConfirmed, {
      doneText: `Stock actualizado: ${name}`,
      failedText: 'No se pudo guardar el ajuste.',
      startAnother: () => change({ amount: '' }),
    });
  }

  return { fields, change, unit, failure, isPending: isRunning, save };
}
