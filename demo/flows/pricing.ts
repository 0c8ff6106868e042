/*
 * Prices the lines of an order from the catalogue, and works out from those lines what the order
 * comes to and what is still owed. `priceItem` fixes names, prices and tax rates in the line; the
 * sums further down read only the order, so a later change in the catalogue doesn't alter them.
 * Totals are computed anew on each call from lines, adjustments and payments. Amounts are stored
 * as text with two decimals and reckoned as `Decimal`, which avoids the errors of binary
 * fractions.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { wishesOf } from '@/domain/orders/dishWishes';
import type { PosOrderItemDto } from '@/domain/orders/types';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Actor, Service } from '../engine/service';
import type { BundleItem, Product, Variant } from '../records/catalog';
import type { Adjustment, Order, OrderItem, OrderItemOption, Payment } from '../records/sales';
import type { State } from '../state';
import { type Offer, offersIn, type SaleKind } from './offers';
import { branchPriceOf, isSoldAt, variantsOf } from './variants';

/**
 * The device must send a `unitPrice`, but `priceItem` compares it with the catalogue's instead of
 * charging it. Only `openPrice` lets the device set an amount.
 */
export const orderItemBody = z.strictObject({
  productId: z.string(),
  quantity: z.int().min(1),
  unitPrice: z.string(),
  variantId: z.string().optional(),
  notes: z.string().optional(),
  measureQuantity: z.number().positive().optional(),
  openPrice: z.number().min(0).optional(),
  options: z
    .array(z.strictObject({ modifierOptionId: z.string(), quantity: z.int().min(1).optional() }))
    .optional(),
  bundleComponentSelections: z
    .array(z.strictObject({ bundleItemId: z.string(), selectedVariantId: z.string().optional() }))
    .optional(),
  offlineId: z.string().optional(),
} satisfies Record<keyof PosOrderItemDto, z.ZodType>);
type ItemBody = z.infer<typeof orderItemBody>;

const text = (amount: Decimal) => amount.toFixed(2);

function basePrice(variant: Variant, item: ItemBody): Decimal {
  if (variant.sellBy === 'OPEN') {
    // Compared with `undefined` because 0 is a valid open price.
    if (item.openPrice !== undefined) return new Decimal(item.openPrice);
    throw new Refusal(400, 'OPEN_PRICE_REQUIRED', 'Falta el precio.');
  }
  if (variant.sellBy === 'UNIT') return new Decimal(variant.price);
  // What isn't open or sold by unit is sold by measure: 0.255 at 12990 gives 3312.45, charged as
  // 3312.
  if (item.measureQuantity) {
    // No customer can pay half a peso, and no till is counted in them.
    return new Decimal(variant.price).times(item.measureQuantity).toDecimalPlaces(0);
  }
  throw new Refusal(400, 'MEASURE_QUANTITY_REQUIRED', 'Falta el peso.');
}

type Choice = { offer: Offer; option: Offer['options'][number]; units: number };

/**
 * Pairs each chosen option with the offer it belongs to. An option listed twice gives two choices,
 * which both count towards the limits; one that isn't on offer is refused.
 */
function choicesOf(offers: Offer[], { name }: Product, { options = [] }: ItemBody): Choice[] {
  const offered = offers.flatMap((offer) => offer.options.map((option) => ({ offer, option })));
  return options.map(({ modifierOptionId, quantity = 1 }) => {
    const choice = offered.find(({ option }) => option.id === modifierOptionId);
    return { ...found(choice, `una opción de ${name}`), units: quantity };
  });
}

function checkChoices(offers: Offer[], product: Product, choices: Choice[]): void {
  for (const offer of offers) {
    // Offers are matched by identity, so `choices` must have been built from this same `offers`
    // array. Units are counted, not options: one option taken twice is 2.
    const units = choices
      .filter((choice) => choice.offer === offer)
      .reduce((sum, choice) => sum + choice.units, 0);
    if (offer.required && !units) {
      throw new Refusal(400, 'MODIFIER_OPTION_REQUIRED', `Falta elegir en ${product.name}.`);
    }
    // An optional offer may be left empty; its minimum holds only once something of it is chosen.
    if (units && units < offer.minSelect) {
      throw new Refusal(400, 'MODIFIER_OPTION_MIN_SELECT', `Faltan opciones en ${product.name}.`);
    }
    // In ingredient mode there is no upper limit.
    if (units > offer.maxSelect && !offer.ingredientMode) {
      throw new Refusal(400, 'MODIFIER_OPTION_MAX_SELECT', `Sobran opciones en ${product.name}.`);
    }
  }
}

/** Charges the units beyond the free ones, which go to the first choices. What is left out uses up none. */
function priceChoices(choices: Choice[]): { paid: Decimal; choice: Choice }[] {
  // What is left of each allowance. Offers with the same `creditPoolId` draw on one, whose size is
  // the `freeUnits` of the first of them that is met.
  const free = new Map<string, number>();
  return choices.map((choice) => {
    const { offer, option, units } = choice;
    const quota = offer.creditPoolId ?? offer.id;
    const left = free.get(quota) ?? offer.freeUnits;
    // With 2 free units, a first choice of 1 unit costs nothing. A second of 3 units at 700 uses
    // the last free one and pays 2 × 700 = 1400.
    const used = offer.ingredientMode ? 0 : Math.min(left, units);
    free.set(quota, left - used);
    const paid = offer.ingredientMode
      ? new Decimal(0)
      : new Decimal(option.priceDelta).times(units - used);
    return { paid, choice };
  });
}

/** What a combo always brings, and what was chosen of the rest. */
function partsOf(
  state: State,
  { productId, bundleComponentSelections = [] }: ItemBody,
  branchId: string | null | undefined,
): OrderItem['components'] {
  // Keyed by part, so if a part is sent twice the later selection counts.
  const chosen = new Map(bundleComponentSelections.map((one) => [one.bundleItemId, one]));
  const parts = [...state.bundleItems.values()].filter(
    (part) => part.productId === productId && !state.products.get(part.childProductId)?.deletedAt,
  );
  // A part chosen without naming a variant needs no further check; a named one must belong to the
  // part's product and be sold at this branch.
  const isOffered = ({ childProductId }: BundleItem, variantId?: string) =>
    !variantId ||
    (variantsOf(state, childProductId).some(({ id }) => id === variantId) &&
      isSoldAt(state, variantId, branchId));
  // A selection is gone when no part fits it. For a product without parts `every` is true, so any
  // selection at all is refused.
  const isGone = [...chosen.values()].some(({ bundleItemId, selectedVariantId }) =>
    parts.every((part) => part.id !== bundleItemId || !isOffered(part, selectedVariantId)),
  );
  // This goes through the groups of all combos. Those of others have no members here, so they ask
  // for 0 and find 0. The minimum is capped at the members that remain: a group that asks for 2
  // but has one part left is content with 1.
  const isWrong = [...state.bundleItemGroups.values()].some((group) => {
    const members = parts.filter(({ groupId }) => groupId === group.id);
    const count = members.filter(({ id }) => chosen.has(id)).length;
    return count < Math.min(group.minSelect, members.length) || count > group.maxSelect;
  });
  if (isGone || isWrong) {
    const combo = state.products.get(productId)?.name;
    throw new Refusal(400, 'BUNDLE_GROUP_SELECTION_INVALID', `Cambió lo que trae ${combo}.`);
  }
  // Parts outside a group that aren't optional come along unasked; the others only if chosen.
  return parts
    .filter(({ id, groupId, optional }) => chosen.has(id) || (!groupId && !optional))
    .map(({ id, quantity, childProductId, childVariantId }) => {
      // The guest's variant goes before the one fixed in the combo. If neither is named, the line
      // gets the id of the first variant, but no variant name.
      const namedId = chosen.get(id)?.selectedVariantId ?? childVariantId ?? '';
      return {
        quantity,
        productNameSnapshot: state.products.get(childProductId)?.name ?? '',
        variantNameSnapshot: state.variants.get(namedId)?.name ?? null,
        variantId: namedId || variantsOf(state, childProductId)[0]?.id,
      };
    });
}

/** One line of an order at the catalogue's own price, whatever price the device sent. */
export function priceItem(
  service: Service,
  { tenant }: Pick<Actor, 'tenant'>,
  order: Pick<Order, 'id'> & SaleKind,
  item: ItemBody,
): OrderItem {
  const { state, clock } = service;
  // A product of another tenant is treated like one that doesn't exist.
  const known = state.products.get(item.productId);
  const product = found(known?.tenantId === tenant.id ? known : null, 'el producto');
  const variants = variantsOf(state, product.id);
  const listed = found(
    item.variantId ? variants.find(({ id }) => id === item.variantId) : variants[0],
    `una presentación de ${product.name}`,
  );
  // The branch's price goes before the listed one. It is put in a copy, so the catalogue's own
  // record keeps its price.
  const price = branchPriceOf(state, listed.id, order.locationId)?.price ?? listed.price;
  const variant = { ...listed, price };
  const offers = offersIn(state, variant, order);
  const choices = choicesOf(offers, product, item);
  checkChoices(offers, product, choices);

  // Made first because the options refer to their line by it.
  const id = newId();
  const createdAt = clock.iso();
  const base = basePrice(variant, item).toDecimalPlaces(2);
  // A difference of a peso or more is only logged. The sale goes on at the catalogue's price.
  if (base.minus(item.unitPrice).abs().greaterThanOrEqualTo(1)) {
    console.error(`demo: ${product.name} costs ${text(base)}, but was sent as ${item.unitPrice}`);
  }
  const priced = priceChoices(choices);
  // Paid options are part of each unit: a dish at 8900 with 1400 of options, taken twice, has a
  // `lineTotal` of 20600.00, while its `unitPrice` stays 8900.00 and the option's own total
  // 1400.00.
  const unit = priced.reduce((sum, { paid }) => sum.plus(paid), base);
  const category = product.categoryId ? state.categories.get(product.categoryId) : undefined;
  // Without an active rate of its own the line's `taxRate` stays undefined, and `lineTaxes` takes
  // the order's. A rate of 0 is kept as 0.
  const ownRate = state.taxRates.get(product.taxRateId ?? '');
  return {
    id,
    posOrderId: order.id,
    offlineId: item.offlineId ?? null,
    productId: product.id,
    variantId: variant.id,
    productNameSnapshot: product.name,
    variantNameSnapshot: product.productType === 'VARIANTED' ? variant.name : null,
    quantity: item.quantity,
    unitPrice: text(base),
    measureQuantity: item.measureQuantity?.toString() ?? null,
    measureUnit: variant.measureUnit,
    lineTotal: text(unit.times(item.quantity)),
    depositTotal: text(new Decimal(product.depositAmount ?? 0).times(item.quantity)),
    taxRate: ownRate?.isActive ? Number(ownRate.percentage) : undefined,
    ...wishesOf(item),
    ticketPriority: category?.ticketPriority ?? 0,
    printStation: category?.printStation ?? null,
    options: priced.map(
      ({ paid, choice }): OrderItemOption => ({
        id: newId(),
        posOrderItemId: id,
        modifierOptionId: choice.option.id,
        optionNameSnapshot: choice.option.name,
        quantity: choice.units,
        unitPrice: choice.option.priceDelta,
        lineTotal: text(paid),
        isRemoval: choice.offer.ingredientMode,
        label: choice.option.label,
        ticketPriority:
          state.modifierGroups.get(choice.option.modifierGroupId)?.ticketPriority ?? 1,
        createdAt,
      }),
    ),
    components: partsOf(state, item, order.locationId),
    createdAt,
  };
}

/**
 * Starts from zero, so an order without lines or payments sums to 0.
 */
const sum = (amounts: (string | Decimal)[]) =>
  amounts.reduce((total: Decimal, amount) => total.plus(amount), new Decimal(0));

/** What an adjustment applies to: one line, or all of them. */
export const adjustedBase = (
  { items }: Pick<Order, 'items'>,
  { orderItemId }: Pick<Adjustment, 'orderItemId'>,
): Decimal =>
  sum(
    items.filter(({ id }) => !orderItemId || id === orderItemId).map(({ lineTotal }) => lineTotal),
  );

type Rounded = Pick<Order, 'hasCentavos'>;

/**
 * A fixed amount is taken as it is, whatever the base; keeping it within the price is left to the
 * callers. A percentage is capped at 100 and rounded, to whole pesos if no `sale` is given.
 */
export const adjustmentAmount = (
  { mode, value }: Pick<Adjustment, 'mode' | 'value'>,
  base: Decimal,
  sale: Rounded = {},
): Decimal =>
  mode === 'FIXED'
    ? new Decimal(value)
    : roundedIn(sale, base.times(Decimal.min(value, 100)).dividedBy(100));

/** What is computed, as it is paid. */
export const roundedIn = ({ hasCentavos }: Rounded, amount: Decimal): Decimal =>
  amount.toDecimalPlaces(hasCentavos ? 2 : 0);

type Discounted = Rounded & Pick<Order, 'items' | 'adjustments'>;
type Priced = Discounted & Pick<Order, 'deliveryFee' | 'taxRate' | 'taxModeSnapshot'>;

/** What a line's own discounts take off it. */
export const lineDiscount = (order: Discounted, item: OrderItem): Decimal =>
  Decimal.min(
    item.lineTotal,
    sum(
      order.adjustments
        .filter(({ type, orderItemId }) => type === 'DISCOUNT' && orderItemId === item.id)
        .map((discount) => adjustmentAmount(discount, new Decimal(item.lineTotal), order)),
    ),
  );

/** What each line is sold for: less its own discounts, and its share of those of the whole order. */
export function paidPrices(order: Discounted, discountTotal: Decimal.Value): Decimal[] {
  // Own discounts come first, so that those of the whole order are spread over what is left of
  // each line.
  const own = order.items.map((item) =>
    new Decimal(item.lineTotal).minus(lineDiscount(order, item)),
  );
  const paid = sum(order.items.map((item) => item.lineTotal)).minus(discountTotal);
  // Each line gets its part of what is paid. With dishes of 8900, made free, and 4100, and 2050
  // off the order, 13000 − 10950 = 2050 is paid: the first stays 0 and the second is 4100 × 2050 /
  // 4100 = 2050. Skipping zeros also avoids dividing by zero when all lines are free. The results
  // are not rounded.
  return own.map((price) => (price.isZero() ? price : price.times(paid).dividedBy(sum(own))));
}

/** What is included is part of what is paid. On top, it comes before the discounts. */
function lineTaxes(order: Priced, discountTotal: Decimal.Value): Decimal[] {
  const isExclusive = order.taxModeSnapshot === 'EXCLUSIVE';
  // Tax on top is reckoned on the full line, so a discount doesn't lower it. Included tax is taken
  // out of the discounted price: 13000 × 19 / 119 = 2075.63.
  const taxed = isExclusive
    ? order.items.map((item) => new Decimal(item.lineTotal))
    : paidPrices(order, discountTotal);
  return order.items.map(({ taxRate = order.taxRate }, index) =>
    (taxed[index] ?? new Decimal(0)).times(taxRate).dividedBy(isExclusive ? 100 : 100 + taxRate),
  );
}

/** What each line brings in: its price after discounts, with its tax. */
export function lineRevenues(order: Priced): Decimal[] {
  const { discountTotal } = totalsOf(order);
  const prices = paidPrices(order, discountTotal);
  // These prices already contain the tax; adding it would count it twice.
  if (order.taxModeSnapshot === 'INCLUSIVE') return prices;
  const taxes = lineTaxes(order, discountTotal);
  return prices.map((price, index) => price.plus(taxes[index] ?? 0));
}

/** What an order comes to, from its lines and adjustments. */
export function totalsOf(order: Priced) {
  const subtotal = sum(order.items.map((item) => item.lineTotal));
  const depositTotal = sum(order.items.map((item) => item.depositTotal));
  const amounts = order.adjustments.map((adjustment) => ({
    type: adjustment.type,
    amount: adjustmentAmount(adjustment, adjustedBase(order, adjustment), order),
  }));
  const of = (type: 'DISCOUNT' | 'SURCHARGE') =>
    sum(amounts.filter((one) => one.type === type).map((one) => one.amount));
  // Discounts can take off the dishes at most. Deposits, delivery and surcharges remain to be paid
  // even when all the food is free.
  const discountTotal = Decimal.min(of('DISCOUNT'), subtotal);
  const isOnTop = order.taxModeSnapshot === 'EXCLUSIVE';
  const taxes = sum(lineTaxes(order, discountTotal));
  // Tax on top is charged, so it is rounded to what can be paid. Included tax is only reported and
  // keeps two decimals.
  const taxTotal = isOnTop ? roundedIn(order, taxes) : taxes.toDecimalPlaces(2);
  // Tax is reckoned from the lines alone: deposits, delivery and surcharges are added without any.
  const total = subtotal
    .plus(isOnTop ? taxTotal : 0)
    .minus(discountTotal)
    .plus(depositTotal)
    .plus(order.deliveryFee)
    .plus(of('SURCHARGE'));
  return {
    subtotal: text(subtotal),
    discountTotal: text(discountTotal),
    taxTotal: text(taxTotal),
    depositTotal: text(depositTotal),
    total: text(total),
  };
}

/** In the place of a payment method, where a guest has paid on the web. */
export const PAID_ONLINE = { id: '', name: 'Pago en línea', type: 'ONLINE' };

/** Whether the money came in, even if it has gone back since. */
export const isReceived = ({ status }: Payment): boolean => status !== 'PENDING';

/** Whether a guest has paid any of it, here or on the web. */
export const isBegunToPay = ({ payments, paidOnWeb }: Pick<Order, 'payments' | 'paidOnWeb'>) =>
  paidOnWeb !== undefined || payments.some(isReceived);

/** All that came in. */
export const amountPaid = ({ payments }: Pick<Order, 'payments'>): Decimal =>
  sum(payments.filter(isReceived).map((one) => one.amount));

/** What of that counts for the order. */
export const paidOff = (order: Pick<Order, 'payments'>): Decimal =>
  amountPaid(order).minus(sum(order.payments.map(({ dueAgain = '0' }) => dueAgain)));

/**
 * Falls below zero when more was paid than the order comes to. What was paid on the web isn't
 * taken off here but in `owedOf`.
 */
export const balanceOf = (order: Order): Decimal =>
  new Decimal(totalsOf(order).total).minus(paidOff(order));

/** What its guest still owes, who may have paid on the web. */
export const owedOf = (order: Order): Decimal => balanceOf(order).minus(order.paidOnWeb ?? 0);

/** What an order may be short of, or be paid beyond it: there are no coins below one peso. */
const toleranceOf = ({ hasCentavos }: Rounded) => (hasCentavos ? '0.01' : 1);

/**
 * In whole pesos 0.99 owed counts as settled and 1 doesn't. An overpaid order is settled too.
 */
export const isSettled = (order: Order): boolean => owedOf(order).lessThan(toleranceOf(order));

/** Whether so much is more than there is to pay. What was `begun` for it may count as paid. */
export const exceedsBalance = (
  order: Order,
  amount: Decimal.Value,
  begun: Decimal.Value = 0,
): boolean =>
  balanceOf(order).minus(begun).minus(amount).negated().greaterThanOrEqualTo(toleranceOf(order));
