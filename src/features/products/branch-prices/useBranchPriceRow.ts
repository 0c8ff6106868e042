/*
 * Holds the form state of one branch's price and saves it together with the availability. A save
 * reads the stored prices anew and fills in whatever wasn't changed here, because the write always
 * carries both values. The same `save` serves the switch, which passes its new value, and the
 * surrounding sheet, where the row registers as a part.
 */
import { useQueryClient } from '@tanstack/react-query';
import { readNow } from '@/core/cache/readNow';
import { useSheetPart } from '@/core/forms/sheetParts';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { wholePesosText } from '@/core/money/wholePesosText';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  branchPricesQuery,
  useUpsertBranchPrice,
} from '@/domain/catalog/products/branchPriceQueries';
import type { ProductVariant, VariantBranchPrice } from '@/domain/catalog/products/types';
import { useShowUnread } from '@/ui/money/unreadNumbers';

export function useBranchPriceRow(
  { productId, id }: ProductVariant,
  branchId: string,
  override: VariantBranchPrice | undefined,
) {
  const { fields, changes, change } = useRecordForm({
    price: wholePesosText(override?.price),
    isAvailable: override?.isAvailable ?? true,
  });
  const client = useQueryClient();
  const saving = useUpsertBranchPrice(productId, id);
  const { failure, send, isRunning } = useSheetWrites();
  const showUnread = useShowUnread();

  const isPriceChanged = 'price' in changes;

  /**
   * Answers whether it is saved. Both are stored in one go: what isn't changed here stays as a colleague
   * may have left it.
   */
  async function save(isAvailable?: boolean) {
    // Stops before anything is sent and answers false, as for a save that didn't happen.
    if (showUnread()) return false;
    return send(async () => {
      const stored = (await readNow(client, branchPricesQuery(productId, id))).findLast(
        ({ locationId }) => locationId === branchId,
      );
      // An emptied field is sent as null, not as 0, which Number('') would give. A branch with no
      // stored price also ends up with null.
      const price = isPriceChanged ? fields.price : wholePesosText(stored?.price);
      return saving.mutateAsync({
        locationId: branchId,
        price: price === '' ? null : Number(price),
        isAvailable: isAvailable ?? stored?.isAvailable ?? true,
      });
    });
  }

  // Only a changed price marks this part as changed; the switch hands its value straight to
  // `save`.
  useSheetPart({ isChanged: isPriceChanged, save });

  return {
    ...fields,
    change,
    save,
    isPending: isRunning,
    failure,
  };
}
