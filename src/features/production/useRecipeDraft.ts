/*
 * Keeps the draft of a new production recipe and sends it. Lines hold the whole inventory item and
 * the quantity as typed, and turn into ids only on submit. Creating checks the draft, then reads
 * whether the items' units have changed, and only then sends; each step can stop it and leave the
 * draft open. To add an item, pickFor first sets the side it goes to.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { readOtherUnits, unitChanged } from '@/domain/stock/inventory/readOtherUnits';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { useManageProductionRecipe } from './productionForms';
import { typedNumber } from './productionInput';
import type { ProductionRecipeLine } from './types';

type DraftLine = {
  item: InventoryItem;
  role: ProductionRecipeLine['role'];
  quantity: string;
};

export function useRecipeDraft(onDone: () => void) {
  const [name, setName] = useState('');
  const [note, setNote] = useState('');
  const [lines, setLines] = useState<readonly DraftLine[]>([]);
  // The side an item is being picked for, or null while none is.
  const [pickingFor, pickFor] = useState<DraftLine['role'] | null>(null);
  const [error, setError] = useState<string | null>(null);
  const { submit } = useManageProductionRecipe();
  const { run, isRunning } = useOneAtATime();
  const client = useQueryClient();
  const isMounted = useIsMounted();

  async function create() {
    const mistake = mistakeIn(name, lines);
    // Also clears the message of the try before when there is no mistake now.
    setError(mistake);
    if (mistake) return;
    const others = await readOtherUnits(
      client,
      lines.map(({ item }) => item),
    );
    // The message names only the first item whose unit changed, but every such line is emptied.
    const [other] = others;
    if (other) {
      setError(errorText(unitChanged(other), { form: 'reason', log: false }));
      return setLines(lines.map((line) => emptied(line, others)));
    }
    const typed = lines.map(({ item, ...line }) => ({ ...line, inventoryItemId: item.id }));
    const recipe = await submit({ name, note, lines: typed });
    // After a failure there is no recipe, so the draft stays for another try. If the screen has
    // gone meanwhile, onDone isn't called.
    if (recipe && isMounted()) onDone();
  }

  return {
    name,
    setName,
    note,
    setNote,
    lines,
    pickingFor,
    pickFor,
    /** One that the recipe already has, on either side, stays as it is. */
    add(item: InventoryItem) {
      // Closes the picking even when the item is then refused. The next line still sees the old
      // `pickingFor`, since a state change shows only in the next render.
      pickFor(null);
      if (!pickingFor || lines.some((line) => line.item.id === item.id)) return;
      setLines([...lines, { item, role: pickingFor, quantity: '' }]);
    },
    remove: (itemId: string) => setLines(lines.filter(({ item }) => item.id !== itemId)),
    setQuantity: (itemId: string, quantity: string) =>
      setLines(lines.map((line) => (line.item.id === itemId ? { ...line, quantity } : line))),
    error,
    isPending: isRunning,
    submit: () => void run(create),
  };
}

/** What was typed meant another unit. */
function emptied(line: DraftLine, others: readonly InventoryItem[]): DraftLine {
  // Takes over the item as just read, so that the next submit compares with its new unit.
  const item = others.find(({ id }) => id === line.item.id);
  return item ? { ...line, item, quantity: '' } : line;
}

function mistakeIn(name: string, lines: readonly DraftLine[]) {
  if (!name.trim()) return 'Poné un nombre.';
  const has = (wanted: DraftLine['role']) => lines.some(({ role }) => role === wanted);
  if (!has('INPUT') || !has('OUTPUT')) return 'Necesitás al menos un insumo y un resultado.';
  // NaN > 0 is false, so empty and unreadable quantities fail here along with 0.
  const isComplete = lines.every(({ quantity }) => typedNumber(quantity) > 0);
  return isComplete ? null : 'Completá las cantidades.';
}
