import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { wholePesosText } from '@/core/money/wholePesosText';
import { useSaveFirstVariant, useVariants } from '@/domain/products/variantQueries';

/** A combo has its price on its first variant, as a plain product does. */
export function useComboPrice(productId: string) {
  const { data: variants, isLoading } = useVariants(productId);
  const saving = useSaveFirstVariant(productId);
  const [typed, setTyped] = useState<string | null>(null);
  const [lastSaved, setLastSaved] = useState<string | null>(null);
  const first = variants?.[0];
  const saved = typed !== null && typed === lastSaved;
  const dirty = typed !== null && !saved;

  async function save() {
    if (!typed || !dirty || saving.isPending) return;
    try {
      await saving.mutateAsync({ price: typed });
      setLastSaved(typed);
    } catch (error) {
      showErrorToast(error);
    }
  }

  return {
    price: typed ?? (first ? wholePesosText(first.price ?? 0) : ''),
    onChange: setTyped,
    save: () => void save(),
    isPending: saving.isPending,
    isLoading,
    dirty,
    saved,
  };
}
