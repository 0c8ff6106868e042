import { router, useFocusEffect, useNavigation } from 'expo-router';
import { useCallback, useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useCreateSimpleProduct } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { newProduct, type ProductFields } from './productFields';

/** The screen that goes on with what a new product still needs. */
export type NextScreen = 'inventory' | 'variants' | 'bundle' | null;

type ProductCreation = {
  /** What follows once the product exists. After a failure all of it runs again, and only that. */
  complete: (product: Product) => Promise<void>;
  nextScreen: NextScreen;
};

const UNFINISHED =
  'El producto ya está creado. Falta completar la foto o las existencias; podés reintentar sin crear otro producto.';

/** Creates one product, however often somebody presses the button. */
export function useProductCreation({ complete, nextScreen }: ProductCreation) {
  const { mutateAsync: create } = useCreateSimpleProduct(reportTwin);
  const [created, setCreated] = useState<Product | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [next, setNext] = useState<{ id: string; screen: NextScreen } | null>(null);
  const { run, isRunning } = useOneAtATime();
  const navigation = useNavigation();
  // Whoever went elsewhere meanwhile stays there.
  useFocusEffect(
    useCallback(() => {
      if (next) openProduct(next.id, next.screen);
    }, [next]),
  );

  async function save(fields: ProductFields) {
    setError(null);
    let product = created;
    try {
      product ??= await create(newProduct(fields));
      setCreated(product);
      await complete(product);
      setNext({ id: product.id, screen: nextScreen });
    } catch (failure) {
      const text = errorText(failure);
      setError(product ? UNFINISHED : text);
      if (!navigation.isFocused()) showErrorToast(failure);
    }
  }

  return {
    created,
    error,
    isPending: isRunning,
    run: (fields: ProductFields) => run(() => save(fields)),
  };
}

const reportTwin = ({ name }: Product) =>
  addToast({
    title: 'El producto aparece dos veces',
    description: `Hay otro “${name}” recién creado. Revisá el catálogo y eliminá el que sobre.`,
    color: 'warning',
  });

/** Back leads from the next screen to the product, and from there past the form. */
export function openProduct(id: string, nextScreen: NextScreen = null) {
  router.replace({ pathname: '/catalog/[id]', params: { id } });
  if (nextScreen) router.push({ pathname: `/catalog/[id]/${nextScreen}`, params: { id } });
}
