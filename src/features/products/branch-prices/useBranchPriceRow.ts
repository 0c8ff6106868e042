import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { wholePesosText } from '@/core/money/wholePesosText';
import { useUpsertBranchPrice } from '@/domain/products/branchPriceQueries';
import type { ProductVariant, VariantBranchPrice } from '@/domain/products/types';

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
  const [error, setError] = useState<string | null>(null);

  /** Answers whether it is saved. */
  async function save(isAvailable: boolean) {
    if (saving.isPending) return false;
    setError(null);
    const price = fields.price === '' ? null : Number(fields.price);
    try {
      await saving.mutateAsync({ locationId: branchId, price, isAvailable });
      return true;
    } catch (failure) {
      setError(errorText(failure));
      return false;
    }
  }

  return {
    ...fields,
    change,
    save,
    isPriceChanged: 'price' in changes,
    isPending: saving.isPending,
    error,
  };
}
