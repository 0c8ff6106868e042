/*
 * Holds a table of named changes to the menu, stock, tenders, staff, till, tables and branch rules
 * that can happen while a device sells alone. Most entries are plain data, a method, a path and
 * perhaps a body, and nothing here sends them. Two entries carry a function instead, which gets
 * the demo and one order. The paths are put together once, when the module loads, from ids that
 * the seed helpers derive from names.
 */
import { moveOrder } from '#demo/flows/orderBook';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { groupId, optionId, paymentMethodId, productId, variantId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { itemId } from '#demo/seed/inventory';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import { payElsewhere } from '../sweep/colleagues';
import { SELLER } from './people';
import type { Kind } from './soldLunch';

/** What somebody at a desk sends to the service. */
export type Call = readonly [method: string, path: string, body?: object];

/**
 * All fields are optional, so whoever applies a change must cope with a missing one. In the table
 * below each entry has either calls or toOrder, and kinds stands only beside toOrder.
 */
export type Change = {
  calls?: readonly Call[];
  /** What becomes of an order that was sent before the network went, and whose payment was not. */
  toOrder?: (demo: Demo, order: Order) => void;
  /** How people have paid, where that matters. */
  kinds?: readonly Kind[];
};

const steak = productId('Lomo a lo pobre');
const pizza = productId('Pizza de la casa');
/**
 * The path goes down to the variant, because the price and the way of selling are changed there,
 * while hiding or deleting the dish goes to the product itself.
 */
const steakPrice = `products/${steak}/variants/${variantId('Lomo a lo pobre')}`;
const addOns = `modifier-groups/${groupId('Agregados')}`;
const doneness = `modifier-groups/${groupId('Punto de la carne')}`;
const branch = `branches/${BRANCHES.center}/settings`;

/**
 * Wraps a single request as a change: once('DELETE', addOns) gives { calls: [['DELETE', addOns]]
 * }, without a third element. The tuple type of the parameters lets the compiler check their
 * order.
 */
const once = (...call: Call): Change => ({ calls: [call] });

/** What the office may do while a device sells alone. */
export const CHANGES = {
  'a higher price': once('PATCH', steakPrice, { price: 15900 }),
  'a price that needs a manager': once('PATCH', steakPrice, { price: 99900 }),
  'a lower price': once('PATCH', steakPrice, { price: 12900 }),
  'a hidden dish': once('PATCH', `products/${steak}`, { isActive: false }),
  'a deleted dish': once('DELETE', `products/${steak}`),
  'a dish for the web only': once('PATCH', `products/${steak}`, { salesChannel: 'COMMERCE' }),
  'meat that has run out': once('POST', `inventory-items/${itemId('Lomo liso')}/adjust`, {
    delta: '-28',
    type: 'WASTE_WRITE_OFF',
  }),
  'a deleted option': once('DELETE', `${addOns}/options/${optionId('Agregados', 'Palta')}`),
  'a deleted option that has to be chosen': once(
    'DELETE',
    `${doneness}/options/${optionId('Punto de la carne', 'Bien cocida')}`,
  ),
  'a deleted group of options': once('DELETE', addOns),
  'a new group that has to be chosen from': once('POST', `products/${steak}/modifier-groups`, {
    modifierGroupId: groupId('Acompañamiento'),
    minSelect: 1,
    maxSelect: 1,
    required: true,
    freeIncludedQuantity: 0,
    allowMultiple: false,
    ingredientMode: false,
    displayMode: 'AUTO',
    creditPoolId: null,
  }),
  'a deleted size': once(
    'DELETE',
    `products/${pizza}/variants/${variantId('Pizza de la casa', 'Familiar')}`,
  ),
  'a deleted part of a combo': once('DELETE', `products/${productId('Charquicán')}`),
  'a dish by weight': once('PATCH', steakPrice, { sellBy: 'WEIGHT', measureUnit: 'kg' }),
  'a dish at a typed price': once('PATCH', steakPrice, { sellBy: 'OPEN' }),
  'a deleted tender': once('DELETE', `pos-payment-methods/${paymentMethodId('Transferencia')}`),
  'a tender that is switched off': once(
    'PATCH',
    `pos-payment-methods/${paymentMethodId('Transferencia')}`,
    { isActive: false },
  ),
  'a blocked seller': once('PATCH', `users/${memberId(SELLER)}/block`),
  'a deleted seller': once('DELETE', `users/${memberId(SELLER)}`),
  'a seller who became a waiter': once('PATCH', `users/${memberId(SELLER)}`, {
    userType: 'WAITER',
  }),
  'a closed till': once('POST', `pos-sessions/${SAMPLE_TILL}/close`, { countedCash: 50_000 }),
  'a deleted table': once('DELETE', `dining-tables/${tableId('1')}`),
  'orders that only their own cashier charges': once('PATCH', branch, {
    allowCrossCashierSettlement: false,
  }),
  'sums that only a manager charges': once('PATCH', branch, { posCompleteApprovalThreshold: 1000 }),
  'a lower limit for discounts': once('PATCH', branch, {
    requireManagerForLargeDiscount: true,
    largeDiscountAmountThreshold: 1000,
  }),
  'a cancelled order': {
    // The order is known only when the change is applied, so this is a function and not a call
    // with a fixed path.
    toOrder: (demo, order) => moveOrder(demo, order, 'CANCELLED'),
    kinds: ['in cash', 'by transfer', 'in two parts'],
  },
  'an order that a colleague has charged': { toOrder: payElsewhere, kinds: ['in cash'] },
} satisfies Record<string, Change>;
/**
 * A union of the exact names above, since satisfies checks the entries but keeps their keys.
 * Annotating the table as a Record<string, Change> would turn this into plain string, and a
 * mistyped name would compile.
 */
export type ChangeName = keyof typeof CHANGES;
