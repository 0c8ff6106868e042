/*
 * Keeps the state of the form that creates a product step by step: the typed fields, the step, and
 * the one problem shown. Edits pass through `change`, which also drops a problem that they may
 * have solved. `goOn` checks the fields and then either moves on a step or starts the creation,
 * and once the product exists its photo, menus and stock follow.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { useFormSteps } from '@/core/forms/useFormSteps';
import { useCanEdit } from '@/core/permissions/accessLevels';
import { useProductPhotoDraft } from '@/domain/catalog/products/useProductPhotoDraft';
import { NEW_PRODUCT, type ProductFields } from './productFields';
import { nameProblem, type Problem, pricingProblem, rulesProblem } from './productProblems';
import { PRODUCT_STEPS } from './productSteps';
import { useNewProductMenus } from './useNewProductMenus';
import { useNewProductStock } from './useNewProductStock';
import { type NextScreen, useProductCreation } from './useProductCreation';

export function useNewProductPage() {
  const [fields, setFields] = useState(NEW_PRODUCT);
  const { step, ...steps } = useFormSteps();
  const [problem, setProblem] = useState<Problem | null>(null);
  const photo = useProductPhotoDraft();
  const stock = useNewProductStock(fields);
  const menus = useNewProductMenus();
  const creation = useProductCreation({
    // One after the other: a rejection keeps those below it from starting, and a new attempt
    // begins again with the photo. A menu refused with 403 doesn't reject, so the stock still
    // starts.
    complete: async (product) => {
      await photo.save(product);
      await menus.join(product);
      await stock.start(product);
    },
    nextScreen: stock.needsRecipe ? 'inventory' : NEXT_SCREENS[fields.productType ?? 'SIMPLE'],
  });
  const mayCreate = useCanEdit('catalog.product.create');
  const isLast = step === PRODUCT_STEPS.length - 1;

  const settle = (about: Problem['about']) =>
    setProblem((before) => (before?.about === about ? null : before));

  function goTo(next: number) {
    if (creation.isPending) return;
    Keyboard.dismiss();
    steps.goTo(next);
  }

  function goOn() {
    if (!mayCreate || creation.isPending || steps.isSecondTap()) return;
    Keyboard.dismiss();
    // Only what the steps so far have asked is checked: the name at step 0, the pricing from step
    // 1, the rules at the last. The first problem hides the others.
    const found =
      nameProblem(fields) ??
      (step > 0 ? pricingProblem(fields, stock.units) : null) ??
      (isLast ? rulesProblem(fields) : null);
    setProblem(found);
    if (found) return;
    if (isLast) void creation.run(fields);
    else goTo(step + 1);
  }

  return {
    fields,
    change(changes: Partial<ProductFields>) {
      steps.touch();
      setFields((before) => ({ ...before, ...changes }));
      // Asks for the keys, not their values. A new `sellMode` settles 'type' and 'price'; a new
      // `price` settles 'price' and 'stock'.
      const isPricedAnew = 'productType' in changes || 'sellMode' in changes;
      if (isPricedAnew) settle('type');
      if (isPricedAnew || 'price' in changes) settle('price');
      if ('price' in changes) settle('stock');
    },
    photo,
    menus,
    stock,
    settleStock: () => settle('stock'),
    step,
    isLast,
    mayCreate,
    goTo,
    goOn,
    problem,
    creation,
  };
}

const NEXT_SCREENS = {
  SIMPLE: null,
  SERVICE: null,
  VARIANTED: 'variants',
  BUNDLE: 'bundle',
} as const satisfies Record<string, NextScreen>;
