import { useRef, useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { wholePesosText } from '@/core/money/wholePesosText';
import { useSaveFirstVariant, useVariants } from '@/domain/catalog/products/variantQueries';

const BY_UNIT = { sellBy: 'UNIT', measureUnit: null } as const;

/** A combo has its price on its first variant, as a plain product does. */
export function useComboPrice(productId: string) {
  const { data: variants, isLoading } = useVariants(productId);
  const saving = useSaveFirstVariant(productId);
  const [typed, setTyped] = useState<string | null>(null);
  const [lastSave, setLastSave] = useState<{ from: string; to: string } | null>(null);
  const running = useRef<Promise<boolean> | null>(null);
  const first = variants?.[0];
  // It was sold by weight or at an open price before it became a combo, and no form of a combo says so.
  const isMeasured = first !== undefined && first.sellBy !== 'UNIT';
  const stored = first ? wholePesosText(first.price ?? 0) : '';
  // Until the variant has been read again it has the old price.
  const current = lastSave?.from === stored ? lastSave.to : stored;
  const dirty = typed !== null;

  async function write() {
    if (!typed) return false;
    try {
      await saving.mutateAsync({ price: typed, ...(isMeasured && BY_UNIT) });
      setLastSave({ from: stored, to: typed });
      setTyped((latest) => (latest === typed ? null : latest));
      return true;
    } catch (error) {
      showErrorToast(error);
      return false;
    }
  }

  /** Answers whether what was typed is saved. Asked again meanwhile, it answers for the same attempt. */
  function save() {
    running.current ??= write().finally(() => {
      running.current = null;
    });
    return running.current;
  }

  return {
    price: typed ?? current,
    onChange: setTyped,
    save,
    isPending: saving.isPending,
    isLoading,
    dirty,
    /** Missing and 0 alike. */
    isFree: !isLoading && !Number(typed ?? current),
    saved: lastSave !== null && !dirty,
  };
}
