/*
 * Holds what is typed into the adjusting sheet and turns it into one stock change. save checks the
 * amount, gives it its sign and hands useSheetWrites a task that confirms the unit before it
 * submits.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { plainQuantity } from '@/core/text/quantity';
import { useAttempt } from '@/core/writes/useAttempt';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { useUnitBeside } from '@/domain/stock/inventory/useUnitBeside';
import { NO_AMOUNT, NO_COUNT, typedAmount } from './typedAmount';
import { useAdjustItem } from './useAdjustItem';

type Direction = 'add' | 'subtract';

type Fields = {
  mode: 'adjust' | 'count';
  type: 'MANUAL_ADJUSTMENT' | 'WASTE_WRITE_OFF';
  /** For each type: what is thrown away is gone, unless somebody takes it back. */
  directions: Readonly<Record<Fields['type'], Direction>>;
  /**
   * The text as typed; a subtraction gets its minus in save.
   */
  amount: string;
  note: string;
};

const UNTOUCHED: Fields = {
  mode: 'adjust',
  type: 'MANUAL_ADJUSTMENT',
  directions: { MANUAL_ADJUSTMENT: 'add', WASTE_WRITE_OFF: 'subtract' },
  amount: '',
  note: '',
};

export function useAdjustStockForm(item: InventoryItem, onDone: () => void) {
  const { id, name } = item;
  const { fields, change } = useRecordForm(UNTOUCHED);
  // Derived from the type, so switching types brings back the direction last chosen for each.
  const direction = fields.directions[fields.type];
  // Gets the typed amount and a way to empty it, so that an amount meant in an outdated unit can
  // be dropped.
  const { unit, confirm } = useUnitBeside(item, fields.amount, () => change({ amount: '' }));
  const submit = useAdjustItem(id);
  const attemptAt = useAttempt();
  const { failure, refuse, send, isRunning } = useSheetWrites(onDone);

  function save() {
    const { mode, type, note } = fields;
    const isCount = mode === 'count';
    // A count keeps "0", which is a non-empty text and passes the check below. typedAmount turns 0
    // into null, so an adjustment by nothing is refused.
    const amount = isCount ? plainQuantity(fields.amount) : typedAmount(fields.amount);
    if (!amount) {
      return refuse(
        isCount
          ? new FieldProblem('Cantidad contada', NO_COUNT)
          : new FieldProblem('Cuánto', NO_AMOUNT),
      );
    }
    // Subtracting "12.5" sends "-12.5". A count gets no sign, even if subtract is still chosen
    // from before.
    const isLess = !isCount && direction === 'subtract';
    const stockChange = {
      mode,
      type,
      amount: isLess ? `-${amount}` : amount,
      notes: note.trim() || undefined,
    };
    // confirm must come first: when it rejects, submit doesn't run and the stock stays as it was.
    const submitConfirmed = async () => {
      await confirm();
      await submit({ ...stockChange, attempt: attemptAt(stockChange) });
    };
    void send(submitConfirmed, {
      doneText: `Stock actualizado: ${name}`,
      failedText: 'No se pudo guardar el ajuste.',
      // Empties the amount alone; mode, type, directions and note stay.
      startAnother: () => change({ amount: '' }),
    });
  }

  return {
    fields,
    change,
    direction,
    // Replaces the direction of the current type and keeps the other one's.
    setDirection: (next: Direction) =>
      change({ directions: { ...fields.directions, [fields.type]: next } }),
    unit,
    failure,
    isPending: isRunning,
    save,
  };
}
