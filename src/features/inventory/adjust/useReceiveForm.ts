/*
 * Holds the receipt form and sends what arrived as an addition to one item's stock. save checks
 * the quantity, joins note and reference into one text and hands useSheetWrites a task that
 * confirms the unit before it sends.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useAttempt } from '@/core/writes/useAttempt';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useReceiveStock } from '@/domain/stock/inventory/inventoryWrites';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { useUnitBeside } from '@/domain/stock/inventory/useUnitBeside';
import { receiptNotes } from './receiptNotes';
import { NO_AMOUNT, typedAmount } from './typedAmount';

const UNTOUCHED = { quantity: '', reference: '', note: '' };

export function useReceiveForm(item: InventoryItem, onDone: () => void) {
  const { id, name } = item;
  const { fields, change } = useRecordForm(UNTOUCHED);
  const { unit, confirm } = useUnitBeside(item, fields.quantity, () => change({ quantity: '' }));
  const { mutateAsync: receive } = useReceiveStock(id);
  const attemptAt = useAttempt();
  const { failure, refuse, send, isRunning } = useSheetWrites(onDone);

  function save() {
    // null stands for nothing, 0 and less, so a receipt can't lower the stock.
    const quantity = typedAmount(fields.quantity);
    if (quantity === null) return refuse(new FieldProblem('Cantidad', NO_AMOUNT));
    const receipt = {
      quantity: Number(quantity),
      notes: receiptNotes(fields.note, fields.reference),
    };
    // When confirm rejects, receive doesn't run, so a quantity typed in an outdated unit isn't
    // booked.
    const receiveConfirmed = async () => {
      await confirm();
      await receive({ ...receipt, attempt: attemptAt(receipt) });
    };
    void send(receiveConfirmed, {
      doneText: `Stock recibido: ${name}`,
      failedText: 'No se pudo registrar la recepción.',
      // Empties the quantity alone; reference and note stay for the next receipt.
      startAnother: () => change({ quantity: '' }),
    });
  }

  return { fields, change, unit, failure, isPending: isRunning, save };
}
