/*
 * Holds the stock choice, the typed quantity and its error for a variant not yet created. check
 * works on the typed text alone and can run before saving; start needs the created variant's ids,
 * so it comes afterwards. Editing the choice or the quantity clears the error until check sets it
 * again.
 */
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { ProductVariant } from '@/domain/catalog/products/types';
import type { StockChoice } from '../initial-stock/InitialStockField';
import { validateInitialQuantity } from '../initial-stock/initialQuantity';
import { useInitialProductStock } from '../initial-stock/useInitialProductStock';
import { useMayStartStock } from '../initial-stock/useMayStartStock';

/** Whether a new variant's stock is counted from the start, and how. */
export function useNewVariantStock() {
  const [choice, setChoice] = useState<StockChoice | null>(null);
  const [quantity, setQuantity] = useState('');
  const [error, setError] = useState<string | null>(null);
  const mayCountUnits = useMayStartStock();
  const canRecipe = useCan(PERMISSIONS.INVENTORY_VIEW);
  const starting = useInitialProductStock();

  return {
    choice,
    choose(next: StockChoice | null) {
      setChoice(next);
      setError(null);
    },
    quantity,
    setQuantity(text: string) {
      setQuantity(text);
      setError(null);
    },
    error,
    mayCountUnits,
    canRecipe,
    /** Answers whether the stock can be started as it is typed. */
    check() {
      // The quantity matters only for 'units'; with another choice or none, check passes and
      // clears an old error.
      const problem = choice === 'units' ? validateInitialQuantity(quantity) : null;
      setError(problem);
      return problem === null;
    },
    async start({ id: variantId, productId, sellBy }: ProductVariant) {
      // A variant not sold by unit has no units to start, even if 'units' was picked before the
      // sell mode changed.
      if (choice !== 'units' || sellBy !== 'UNIT') return;
      // Throwing rejects the promise, so a caller that awaits it does not take the stock as
      // started.
      if (!mayCountUnits) throw new Error('The right to count units is gone.');
      await starting.mutateAsync({ productId, variantId, quantity });
    },
  };
}
