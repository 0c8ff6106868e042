import { useSheetPart } from '@/core/forms/sheetParts';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { wholePesosText } from '@/core/money/wholePesosText';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useUpsertBranchPrice } from '@/domain/catalog/products/branchPriceQueries';
import type { ProductVariant, VariantBranchPrice } from '@/domain/catalog/products/types';

export function useBranchPriceRow(
  { productId, id }: ProductVariant,
  branchId: string,
  override: VariantBranchPrice | undefined,
) {
  const { fields, changes, change } = useRecordForm({
    price: wholePesosText(override?.price),
    isAvailable: override?.isAvailable ?? true,
  });
  const saving = useUpsertBranchPrice(productId, id);
  const { failure, send } = useSheetWrites();

  /** Answers whether it is saved. */
  async function save(isAvailable: boolean) {
    const price = fields.price === '' ? null : Number(fields.price);
    return send(() => saving.mutateAsync({ locationId: branchId, price, isAvailable }));
  }

  const isPriceChanged = 'price' in changes;
  useSheetPart({ isChanged: isPriceChanged, save: () => save(fields.isAvailable) });

  return {
    ...fields,
    change,
    save,
    isPending: saving.isPending,
    failure,
  };
}
