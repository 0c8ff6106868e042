import { useState } from 'react';
import type { LimitedItem } from './types';

type Typed = { text: string; unit: string };

/** What was typed for each item, as long as the unit stands beside it in which it was meant. */
export function useTypedQuantities(
  items: readonly Pick<LimitedItem, 'inventoryItemId' | 'unit'>[],
) {
  const [typed, setTyped] = useState<Readonly<Record<string, Typed>>>({});
  const values: Readonly<Record<string, string>> = Object.fromEntries(
    items.flatMap(({ inventoryItemId: id, unit }) => {
      const quantity = typed[id];
      return quantity?.unit === unit ? [[id, quantity.text]] : [];
    }),
  );
  return {
    values,
    setValue(id: string, text: string) {
      const unit = items.find(({ inventoryItemId }) => inventoryItemId === id)?.unit ?? '';
      setTyped((before) => ({ ...before, [id]: { text, unit } }));
    },
    clear: () => setTyped({}),
  };
}
