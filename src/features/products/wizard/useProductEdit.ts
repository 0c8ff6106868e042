/*
 * Loads a product with its variants into one form, and saves or deletes it. The stored record is
 * the form's base, and only the changes to it are written: the product's own to the product, the
 * price to its first variant. When a change of type leaves a single price, the sizes and branch
 * entries that this touches are settled beforehand, with a question if there are any. Failures end
 * up in `error`, and the page is left only after everything was written.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { showErrorToast } from '@/core/errors/errorToast';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useCanEdit } from '@/core/permissions/accessLevels';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useProduct, useUpdateProduct } from '@/domain/catalog/products/productQueries';
import { useSaveFirstVariant, useVariants } from '@/domain/catalog/products/variantQueries';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { confirmOnePrice } from './confirmOnePrice';
import {
  changedPrice,
  changedProduct,
  hasDirectPrice,
  NEW_PRODUCT,
  storedFields,
} from './productFields';
import { changedPriceProblem, nameProblem, type Problem, rulesProblem } from './productProblems';
import { useBranchEntries } from './useBranchEntries';
import { useProductDeletion } from './useProductDeletion';

export function useProductEdit(id: string) {
  const product = useProduct(id);
  // Its first one has the price: before it is known, a price can be neither shown nor saved.
  const variants = useVariants(id);
  // Both are needed: until then the form stands on the values of an empty product, which must not
  // be taken for the stored ones.
  const isRead = product.data !== undefined && variants.data !== undefined;
  const { fields, change, changes, isChanged, reset } = useRecordForm(
    isRead ? storedFields(product.data, variants.data[0]) : NEW_PRODUCT,
  );
  const updating = useUpdateProduct();
  const pricing = useSaveFirstVariant(id);
  const branchEntries = useBranchEntries(id, variants.data?.[0]);
  const deletion = useProductDeletion(id, fields.name);
  const [problem, setProblem] = useState<Problem | null>(null);
  const [error, setError] = useState<string | null>(null);
  const mayEdit = useCanEdit('catalog.product');
  const { run } = useOneAtATime();
  const navigation = useNavigation();
  const leave = useLeavePage('/catalog');

  // Swallows the failure after showing it, so `save` and `remove` don't reject for it. Whoever has
  // gone to another screen gets a toast, as the text here would go unseen.
  async function attempt(work: () => Promise<void>) {
    setError(null);
    try {
      await work();
    } catch (failure) {
      setError(errorText(failure));
      if (!navigation.isFocused()) showErrorToast(failure);
    }
  }

  const isPlain = hasDirectPrice(fields);
  const [first, ...others] = variants.data ?? [];
  // A combo keeps its sizes, if it had several.
  const hasOnePrice = isPlain || (fields.productType === 'BUNDLE' && others.length === 0);

  /**
   * Only products with sizes have a page for what else a variant says, so that this is settled before it is out of
   * reach: a second try goes on from there.
   */
  async function settleOnePrice() {
    // One size with two branch entries makes 0 + 2, and asks. One size without entries asks
    // nothing, but is still put back on sale below if it was inactive.
    const entries = await branchEntries.read();
    const { mayEnd } = branchEntries;
    const isAsked = others.length + entries.length > 0;
    const question = { hidden: others, entries, mayEndEntries: mayEnd };
    // That of a combo is changed on its own page.
    const price = isPlain ? fields.price : first?.price;
    // False means that somebody declined, and nothing has been written by then. A failure throws
    // instead.
    if (isAsked && !(await confirmOnePrice(price, question))) return false;
    if (mayEnd) await branchEntries.end(entries);
    if (first?.isActive === false) await pricing.mutateAsync({ isActive: true });
    return true;
  }

  async function saveChanges() {
    if (!mayEdit) return;
    const found =
      nameProblem(fields) ?? changedPriceProblem(fields, changes) ?? rulesProblem(fields);
    setProblem(found);
    if (found) return;
    // Has to come before the product's own write. Declining leaves the form as typed.
    if ('productType' in changes && hasOnePrice && !(await settleOnePrice())) return;
    const input = changedProduct(fields, changes);
    const price = changedPrice(fields, changes);
    // Two separate writes, each skipped if it has nothing to say. If the price fails, the
    // product's changes are already stored, and the form is neither reset nor left.
    if (Object.keys(input).length > 0) await updating.mutateAsync({ id, input });
    if (price) await pricing.mutateAsync(price);
    reset();
    leave();
  }

  return {
    mayEdit,
    isRead,
    isUnreadable: product.isLoadingError || variants.isLoadingError,
    // Both are fetched again, since the form needs both to be read.
    readAgain() {
      void product.refetch();
      void variants.refetch();
    },
    fields,
    change,
    isChanged,
    problem,
    error,
    isPending: updating.isPending || pricing.isPending || branchEntries.isPending,
    save: () => run(() => attempt(saveChanges)),
    isDeleting: deletion.isDeleting,
    // Shares `run` with `save`, so that one guard covers both.
    remove: () => run(() => attempt(deletion.remove)),
  };
}
