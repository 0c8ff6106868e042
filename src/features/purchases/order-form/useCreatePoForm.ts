/*
 * Keeps the state of a new purchase order and sends it. A submit first goes through `buildOrder`,
 * which may refuse it on the spot; then the units of the items are read again, and only if they
 * still match the lines is the order created. Line operations find their line by item id, so an
 * item may stand in the order only once.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useAllInventoryItems } from '@/domain/stock/inventory/inventoryQueries';
import { readOtherUnits, unitChanged } from '@/domain/stock/inventory/readOtherUnits';
import { useCreatePurchaseOrder } from '@/domain/stock/purchases/purchaseOrderWrites';
import type { CreatePurchaseOrderDto } from '@/domain/stock/purchases/types';
import { useAllSuppliers } from '@/domain/stock/suppliers/supplierQueries';
import { sendExplained } from '../sendExplained';
import { buildOrder, newLine, type OrderFields, type OrderLine } from './orderLines';

const REFUSALS = {
  400: 'No se pudo crear la orden. Revisá los datos.',
  404: 'Otra persona eliminó al proveedor o un ítem de esta orden. Elegí otro.',
};
const EMPTY: OrderFields = { supplierId: null, expectedDate: '', notes: '', lines: [] };

export function useCreatePoForm(onClose: () => void) {
  const suppliers = useAllSuppliers();
  const stock = useAllInventoryItems();
  const [fields, setFields] = useState(EMPTY);
  const { mutateAsync: create } = useCreatePurchaseOrder();
  const sheet = useSheetWrites(onClose);
  const client = useQueryClient();
  // Stays true briefly after the failure changes, which is what makes `submit` ignore a quick
  // second tap.
  const hasJustFailed = useChangedJustNow(sheet.failure);
  const items = stock.data?.items ?? [];
  const isOrdered = (id: string) => fields.lines.some((line) => line.inventoryItemId === id);

  // Builds on the latest lines and not on those of the last render, so several changes in a row
  // don't undo each other.
  const setLines = (next: (lines: readonly OrderLine[]) => readonly OrderLine[]) =>
    setFields((before) => ({ ...before, lines: next(before.lines) }));

  async function createAsShown(order: CreatePurchaseOrderDto) {
    const others = await readOtherUnits(
      client,
      fields.lines.map(({ inventoryItemId: id, unit }) => ({ id, unit })),
    );
    const [other] = others;
    if (!other) return create(order).catch(showWhatIsGone);
    // The replaced line takes unit and cost from the item as it is now, since both the quantity
    // and the cost were meant per old unit. With 25 kg typed and the item now in g, the line
    // becomes g with an empty quantity.
    const now = new Map(others.map((item) => [item.id, { ...newLine(item), quantity: '' }]));
    setLines((lines) => lines.map((line) => now.get(line.inventoryItemId) ?? line));
    // Every outdated line has been replaced by now, though the error names only the first.
    // Throwing keeps the order from being created.
    throw unitChanged(other);
  }

  function showWhatIsGone(error: unknown): never {
    // The status doesn't say whether the supplier or an item is gone, so both lists are read
    // again. Nobody waits for that: the error is passed on at once.
    if (httpStatusOf(error) === 404) void Promise.all([suppliers.refetch(), stock.refetch()]);
    throw error;
  }

  return {
    fields,
    change: (changes: Partial<OrderFields>) => setFields((before) => ({ ...before, ...changes })),
    suppliers,
    stock,
    itemOf: (id: string) => items.find((item) => item.id === id),
    /** What can still be added: an item has one line. */
    itemOptions: items.filter(({ id }) => !isOrdered(id)),
    addLine(id: string) {
      const item = items.find((one) => one.id === id);
      // Adding an item twice, or one that isn't in the loaded list, changes nothing.
      if (item && !isOrdered(id)) setLines((lines) => [...lines, newLine(item)]);
    },
    changeLine: (id: string, changes: Partial<OrderLine>) =>
      setLines((lines) =>
        lines.map((line) => (line.inventoryItemId === id ? { ...line, ...changes } : line)),
      ),
    removeLine: (id: string) =>
      setLines((lines) => lines.filter(({ inventoryItemId }) => inventoryItemId !== id)),
    submit() {
      // A second tap would order without the quantity that was taken out.
      if (hasJustFailed) return;
      const order = buildOrder(fields);
      // A message instead of an order ends here, before any request.
      if (typeof order === 'string') return sheet.refuse(order);
      void sendExplained(sheet, () => createAsShown(order), {
        failedText: 'No se pudo crear',
        refusals: REFUSALS,
        // With all quantities empty, `buildOrder` refuses until at least one is typed again.
        startAnother: () => setLines((lines) => lines.map((line) => ({ ...line, quantity: '' }))),
      });
    },
    failure: sheet.failure,
    isPending: sheet.isRunning,
  };
}
