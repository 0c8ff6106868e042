import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { showErrorToast } from '@/core/errors/errorToast';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { formatCLP } from '@/core/money/money';
import { useCanEdit } from '@/core/permissions/accessLevels';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useProduct, useUpdateProduct } from '@/domain/catalog/products/productQueries';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { useSaveFirstVariant, useVariants } from '@/domain/catalog/products/variantQueries';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { showDialog } from '@/ui';
import {
  changedPrice,
  changedProduct,
  hasDirectPrice,
  NEW_PRODUCT,
  type ProductFields,
  storedFields,
} from './productFields';
import { changedPriceProblem, nameProblem, type Problem, rulesProblem } from './productProblems';
import { useProductDeletion } from './useProductDeletion';

export function useProductEdit(id: string) {
  const product = useProduct(id);
  // Its first one has the price: before it is known, a price can be neither shown nor saved.
  const variants = useVariants(id);
  const isRead = product.data !== undefined && variants.data !== undefined;
  const { fields, change, changes, isChanged, reset } = useRecordForm(
    isRead ? storedFields(product.data, variants.data[0]) : NEW_PRODUCT,
  );
  const updating = useUpdateProduct();
  const pricing = useSaveFirstVariant(id);
  const deletion = useProductDeletion(id, fields.name);
  const [problem, setProblem] = useState<Problem | null>(null);
  const [error, setError] = useState<string | null>(null);
  const mayEdit = useCanEdit('catalog.product');
  const { run } = useOneAtATime();
  const navigation = useNavigation();
  const leave = useLeavePage('/catalog');

  async function attempt(work: () => Promise<void>) {
    setError(null);
    try {
      await work();
    } catch (failure) {
      setError(errorText(failure));
      if (!navigation.isFocused()) showErrorToast(failure);
    }
  }

  async function saveChanges() {
    if (!mayEdit) return;
    const found =
      nameProblem(fields) ?? changedPriceProblem(fields, changes) ?? rulesProblem(fields);
    setProblem(found);
    if (found) return;
    const hidden =
      'productType' in changes && hasDirectPrice(fields) ? variants.data?.slice(1) : [];
    if (hidden?.length && !(await confirmOnePrice(fields, hidden))) return;
    const input = changedProduct(fields, changes);
    const price = changedPrice(fields, changes);
    if (Object.keys(input).length > 0) await updating.mutateAsync({ id, input });
    if (price) await pricing.mutateAsync(price);
    reset();
    leave();
  }

  return {
    mayEdit,
    isRead,
    isUnreadable: product.isLoadingError || variants.isLoadingError,
    readAgain() {
      void product.refetch();
      void variants.refetch();
    },
    fields,
    change,
    isChanged,
    problem,
    error,
    isPending: updating.isPending || pricing.isPending,
    save: () => run(() => attempt(saveChanges)),
    isDeleting: deletion.isDeleting,
    remove: () => run(() => attempt(deletion.remove)),
  };
}

/** The first of several variants becomes the product's only price. */
const confirmOnePrice = ({ price }: ProductFields, hidden: readonly ProductVariant[]) =>
  showDialog({
    title: '¿Vender con un solo precio?',
    message: `El producto se venderá a ${formatCLP(price)}. Ya no se ofrecerán: ${hidden
      .map(({ name }) => name)
      .join(', ')}.`,
    confirmLabel: 'Usar un solo precio',
    cancelLabel: 'Volver',
    isDestructive: true,
  });
