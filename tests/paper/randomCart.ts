/*
 * Makes up order lines from the demo's menu by drawing from the given source of chance. Each line
 * starts with a product and one of its variants, which decide the options on offer, the parts of a
 * bundle and how the price comes about. Options are taken within a limit for each group, and the
 * free quotas are noted beside them. Products, variants and offers are only read from the state.
 */
import { offersIn } from '#demo/flows/offers';
import { variantsOf } from '#demo/flows/variants';
import type { DiningMode } from '#demo/records/catalog';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { rowsOf, type State } from '#demo/state';
import type { DraftItem } from '@/domain/orders/types';
import type { Random } from '../../scripts/crash/random';

/** Some of the sample menu, with every kind of choice that goes with it. */
export const randomCart = (state: State, random: Random, diningMode: DiningMode): DraftItem[] =>
  Array.from({ length: 1 + random.below(6) }, (_, index) => ({
    ...randomLine(state, random, diningMode),
    localId: String(index),
  }));

function randomLine(state: State, random: Random, diningMode: DiningMode) {
  // The cast merely tells the compiler that the list is not empty; nothing checks it, so callers
  // must have at least one row.
  const pickOf = <T>(rows: readonly T[]) => random.pick(rows as [T, ...T[]]);
  const product = pickOf(rowsOf(state.products, RESTAURANT));
  const variant = pickOf(variantsOf(state, product.id));
  const offers = offersIn(state, variant, { diningMode, locationId: BRANCHES.center });
  const options = offers.flatMap((offer) => {
    // Units still to be handed out in this group. A required group begins with one or more,
    // another is skipped in some of the draws.
    let left = offer.required || random.chance(0.7) ? 1 + random.below(offer.maxSelect) : 0;
    // Shuffles by a number drawn once for each option, so that the first options are not favoured
    // when the units run out.
    return offer.options
      .map((option) => ({ option, order: random.next() }))
      .sort((a, b) => a.order - b.order)
      .flatMap(({ option }) => {
        // With 4 units left and draws of 3 and 2, the first option gets 3 and the second 1; the
        // rest get none.
        const quantity = offer.allowMultiple ? Math.min(left, 1 + random.below(3)) : 1;
        if (left < quantity || quantity === 0) return [];
        left -= quantity;
        return {
          groupId: offer.modifierGroupId,
          optionId: option.id,
          name: offer.ingredientMode ? `Sin ${option.name}` : option.name,
          priceDelta: offer.ingredientMode ? '0' : option.priceDelta,
          quantity,
          ...(offer.creditPoolId && { creditPoolId: offer.creditPoolId }),
          ticketPriority: state.modifierGroups.get(offer.modifierGroupId)?.ticketPriority,
        };
      });
  });
  const parts = [...state.bundleItems.values()].filter(({ productId }) => productId === product.id);
  // One part for each distinct group; parts without a group are no choice and are left out.
  const choices = [...new Set(parts.flatMap(({ groupId }) => groupId ?? []))].map((group) =>
    pickOf(parts.filter(({ groupId }) => groupId === group)),
  );
  const isWeighed = variant.sellBy === 'WEIGHT';
  const isOpenPrice = variant.sellBy === 'OPEN';
  const grams = 1 + random.below(2500);
  const price = isOpenPrice ? 1 + random.below(20_000) : Number(variant.price);
  // A weighed line has quantity 1 and its whole amount as unit price, rounded to hundredths: 250 g
  // at 5990 a kilo gives "1497.50", with 0.25 as the measure.
  return {
    productId: product.id,
    variantId: product.productType === 'VARIANTED' ? variant.id : null,
    name: product.productType === 'VARIANTED' ? `${product.name} (${variant.name})` : product.name,
    quantity: isWeighed || isOpenPrice ? 1 : 1 + random.below(4),
    unitPrice: (isWeighed ? Math.round((price * grams) / 10) / 100 : price).toFixed(2),
    depositAmount: product.depositAmount,
    options,
    notes: null,
    modifierFreeQuota: quotas(offers, 'modifierGroupId'),
    modifierFreePoolQuota: quotas(offers, 'creditPoolId'),
    ...(isWeighed && { measureQuantity: grams / 1000, measureUnit: 'kg' }),
    ...(isOpenPrice && { isOpenPrice }),
    ...(choices.length > 0 && {
      bundleComponentSelections: choices.map(({ id }) => ({ bundleItemId: id })),
      bundleSummary: 'Plato: Charquicán',
    }),
  };
}

/**
 * Offers with the same key overwrite each other, so the last one's freeUnits count; those without
 * a pool share the empty key.
 */
const quotas = (
  offers: ReturnType<typeof offersIn>,
  owner: 'modifierGroupId' | 'creditPoolId',
): Record<string, number> =>
  Object.fromEntries(offers.map((offer) => [offer[owner] ?? '', offer.freeUnits]));
