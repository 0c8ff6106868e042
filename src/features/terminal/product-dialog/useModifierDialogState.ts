/*
 * Holds the state of one product while it is configured, from the variant, options and combo parts
 * to the quantity, wishes and typed amount. The catalogue's data feeds the chosen variant, which
 * sets the price and the option groups, and on every render all of it is put together again into
 * one draft `line`. That draft gives the total, and a single check gives the reason why it can't
 * be added yet. Adding goes through price approval, then the age question, and then the cart,
 * where the line is added or replaces the edited one.
 */
import { useRef, useState } from 'react';
import { fewOf } from '@/core/text/fewOf';
import {
  groupUnits,
  isGroupOverfull,
  isGroupUnmet,
} from '@/domain/catalog/modifier-selection/groupRules';
import type { EffectiveModifierGroup } from '@/domain/catalog/modifier-selection/types';
import type { Product } from '@/domain/catalog/products/types';
import { wishesOf } from '@/domain/orders/dishWishes';
import { draftItemPrice } from '@/domain/orders/linePrice';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { addChosen, choiceNow } from '@/domain/sales/scanning/refusedScans';
import { confirmAge } from '../confirmAge';
import type { LineEditSeed } from '../types';
import { comboParts, comboSelections, comboSummary, isComboGroupUnmet } from './combo';
import { buildModifierDraft } from './configuredLine';
import { useComboChoices } from './useComboChoices';
import { useModifierSelection } from './useModifierSelection';
import { useProductCatalog } from './useProductCatalog';
import { useTypedAmount } from './useTypedAmount';

export type PutInCart = (change: () => void) => void;

/** One product on its way into the cart, or the line of the cart that is being changed. */
export function useModifierDialogState(
  product: Product,
  editing?: LineEditSeed,
  putInCart?: PutInCart,
) {
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const catalog = useProductCatalog(product, editing?.localId);
  // Null until the user picks a variant, so a sole variant can still be filled in below once the
  // catalogue has loaded.
  const [chosenVariantId, setVariantId] = useState(editing?.variantId ?? null);
  const [wishes, setWishes] = useState(wishesOf(editing));
  const [quantity, setQuantity] = useState(editing?.quantity ?? 1);
  const isBeingAdded = useRef(false);
  // `choiceNow` is handed over uncalled, so React runs it on the first render alone. `addChosen`
  // later gets the value from when the dialog opened, not one from the moment of adding.
  const [choice] = useState(choiceNow);

  const { hasVariants, variants } = catalog;
  const onlyVariant = variants.length === 1 ? variants[0] : undefined;
  const variantId = chosenVariantId ?? onlyVariant?.id ?? null;
  // Undefined while the variants load or when the id is no longer among them. Price and unit then
  // come from the product itself, and `findBlockReason` asks for a variant if there are others.
  const variant = variants.find(({ id }) => id === variantId);
  // The only variant of a combo just holds its price.
  const isPlainCombo = catalog.isCombo && variant !== undefined && variant === onlyVariant;
  const modifiers = useModifierSelection(
    { modifiers: catalog.modifiers, hasVariants, variantId, diningMode },
    editing,
  );
  const combo = useComboChoices(catalog, quantity, editing);

  const { sellBy, measureUnit } = variant ?? product;
  const basePrice = variant?.price ?? product.defaultPrice;
  const typed = useTypedAmount({ price: basePrice, sellBy, measureUnit }, editing);
  // Until an amount is typed the line has an empty `unitPrice`. Such a line can't be stored,
  // because `findBlockReason` gives a reason whenever `typed.priced` is null.
  const line = buildModifierDraft({
    product,
    variant: variant && { id: variant.id, name: isPlainCombo ? null : variant.name },
    ...(typed.priced ?? { unitPrice: '' }),
    groups: modifiers.groups,
    selection: modifiers.selection,
    quantity,
    ...wishes,
    combo: combo && {
      selections: comboSelections(combo.combo, combo.choices),
      summary: comboSummary(combo.combo, combo.choices),
      parts: comboParts(combo.combo, combo.choices),
    },
  });

  // Gives the first obstacle only, so the order matters: the variant comes before the option
  // groups because they depend on it. With one group unmet and another overfull, the unmet one is
  // named.
  function findBlockReason() {
    // An "OPEN" product gets its price from the cashier, so a missing configured price blocks just
    // the other ways of selling.
    if (basePrice == null && sellBy !== 'OPEN') return 'Sin precio configurado';
    if (variants.length > 0 && !variant) return 'Elegí una variante';
    if (!typed.priced) return sellBy === 'OPEN' ? 'Ingresá el monto' : 'Ingresá la cantidad';
    const unitsOf = ({ groupId }: EffectiveModifierGroup) =>
      groupUnits(modifiers.selection[groupId]);
    const unmet = modifiers.groups.find((group) => isGroupUnmet(group, unitsOf(group)));
    if (unmet) return `Falta elegir: ${unmet.name}`;
    const overfull = modifiers.groups.find((group) => isGroupOverfull(group, unitsOf(group)));
    if (overfull) return `Sobran opciones: ${overfull.name}`;
    if (combo?.combo.groups.some((group) => isComboGroupUnmet(group, combo.choices))) {
      return 'Completá las opciones del combo';
    }
    if (combo?.shortage) return `${combo.shortage.title}: ${fewOf(combo.shortage.names)}`;
    if (combo?.withoutVariant) return `Elegí una variante: ${combo.withoutVariant}`;
    return null;
  }
  const blockReason = findBlockReason();
  // These block adding without a `blockReason`, so `canAdd` can be false while `blockReason` is
  // null.
  const lacksNeeded =
    catalog.lacksVariants || catalog.lacksOptions || (catalog.isCombo && combo === undefined);
  // Saved without them, a line would lose what was ordered, and a new combo the size of what it brings.
  const lacksOrdered = (editing && catalog.lacksSome) || catalog.areComponentsLoading;
  const canAdd = blockReason === null && !lacksNeeded && !lacksOrdered;

  // The tap that opened the dialog has asked for the age of the combo itself.
  const askedAge = Math.max(product.ageRestriction ?? 0, combo?.minimumAgeBefore ?? 0);
  // A part for 18 in a combo with no limit of its own gives 18 against 0, and the question is
  // asked. Had the combo itself been for 18, 18 <= 18 would store it at once.
  const age = combo?.minimumAge ?? 0;

  // `whenApproved` runs `add` at once if no approval is needed. Otherwise it only opens the PIN
  // step and doesn't keep the callback, so `add` is also returned, to be passed to `submitPin`.
  function press(onAdded: () => void) {
    if (canAdd) typed.approval.whenApproved(() => add(onAdded));
  }

  function add(onAdded: () => void) {
    // A busy device hands on a second tap after the first one has closed the dialog.
    if (!canAdd || isBeingAdded.current) return;
    // A ref changes at once, where state would still be false for a second tap before the next
    // render. It stays true after storing and is reset only when the age isn't confirmed, so that
    // the user can try again.
    isBeingAdded.current = true;
    if (age <= askedAge) return store(onAdded);
    void confirmAge(age).then((isOfAge) => {
      if (isOfAge) store(onAdded);
      else isBeingAdded.current = false;
    });
  }

  function store(onAdded: () => void) {
    const cart = useActiveOrderStore.getState();
    const change = () => {
      if (editing) cart.replaceItem(editing.localId, line);
      else cart.addItem(line);
    };
    // `onAdded` follows as soon as either call returns; it doesn't wait for `change` itself.
    if (putInCart) putInCart(change);
    else addChosen(choice, change);
    onAdded();
  }

  /** Whoever changes one thing has agreed to the rest of a combo. */
  const byHand =
    <Given extends unknown[]>(change: (...given: Given) => void) =>
    (...given: Given) => {
      // Comes before the change, and does nothing for a product that isn't a combo.
      combo?.keepAsShown();
      change(...given);
    };

  return {
    catalog,
    variants: isPlainCombo ? [] : variants,
    variant,
    variantId,
    setVariantId: byHand(setVariantId),
    typed,
    setTyped: byHand(typed.setText),
    modifiers: {
      ...modifiers,
      toggle: byHand(modifiers.toggle),
      step: byHand(modifiers.step),
    },
    combo,
    wishes,
    setWishes: byHand(setWishes),
    quantity,
    setQuantity: byHand(setQuantity),
    lineTotal: draftItemPrice(line),
    canAdd,
    blockReason,
    press,
    add,
  };
}
