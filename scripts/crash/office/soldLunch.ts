/*
 * Builds the lunch that the office cases sell, where only the way of paying differs. soldLunch
 * makes the order and hands it to the entry of KINDS, which adds amounts and payment methods. The
 * dishes, the lines shown for them and the total are separate constants that have to agree, as
 * none is computed from another.
 */
import { newId } from '#demo/engine/ids';
import { BRANCHES } from '#demo/seed/businesses';
import { componentId, optionId, paymentMethodId, productId, variantId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import type { SampleSale } from '../sampleSales';
import { SELLER } from './people';

const option = (group: string, name: string) => ({ modifierOptionId: optionId(group, name) });
const part = (name: string) => ({ bundleItemId: componentId('Colación', name) });

/** A dish of each kind, so that whatever the office changes was sold. */
const ITEMS: CreatePosOrderDto['items'] = [
  {
    productId: productId('Lomo a lo pobre'),
    quantity: 1,
    unitPrice: '14900.00',
    options: [option('Punto de la carne', 'Bien cocida'), option('Agregados', 'Palta')],
  },
  {
    productId: productId('Pizza de la casa'),
    variantId: variantId('Pizza de la casa', 'Familiar'),
    quantity: 1,
    unitPrice: '13900.00',
  },
  {
    productId: productId('Colación'),
    quantity: 1,
    unitPrice: '9900.00',
    bundleComponentSelections: [part('Charquicán'), part('Bebida en lata')],
  },
];
/**
 * The same dishes as in ITEMS, by the names people read. findMissing looks for each option and
 * part in the booked dishes, and splits parts at a comma and a space, so both spelling and
 * separator count.
 */
const LINES = [
  { name: 'Lomo a lo pobre', options: ['Bien cocida', 'Palta'] },
  { name: 'Pizza de la casa (Familiar)' },
  { name: 'Colación', parts: 'Charquicán, Bebida en lata' },
];
/**
 * 40200, which is 1500 more than the three unit prices add up to (38700).
 */
const TOTAL = 14_900 + 1500 + 13_900 + 9900;
const DISCOUNT = 4000;

/**
 * findMissing reads isCash to tell the drawer from the vouchers; a transfer lacks it and counts as
 * vouchers.
 */
const cash = { paymentMethodId: paymentMethodId('Efectivo'), isCash: true };
const transfer = { paymentMethodId: paymentMethodId('Transferencia') };

type Order = Omit<SampleSale['input'], 'payments' | 'paymentMethodId' | 'amount'>;

/** How people pay for it. */
export const KINDS = {
  'in cash': (order: Order) => ({
    kind: 'cash',
    input: { ...order, ...cash, amount: TOTAL, tip: 2000 },
  }),
  'by transfer': (order: Order) => ({
    kind: 'cash',
    input: { ...order, ...transfer, amount: TOTAL },
  }),
  'in two parts': (order: Order) => ({
    kind: 'split',
    input: {
      ...order,
      payments: [
        { ...cash, lineId: 'first', amount: 10_000 },
        { ...transfer, lineId: 'second', amount: TOTAL - 10_000 },
      ],
    },
  }),
  'with a discount': (order: Order) => ({
    kind: 'cash',
    input: {
      ...order,
      ...cash,
      discount: { mode: 'FIXED', value: DISCOUNT, reason: 'Vecina' },
      amount: TOTAL - DISCOUNT,
    },
  }),
  // Nothing is paid yet, so findMissing expects no money from it.
  later: (order: Order) => ({ kind: 'tab', input: order }),
} satisfies Record<string, (order: Order) => SampleSale>;
export type Kind = keyof typeof KINDS;

/** As the till queues it without a network. */
export function soldLunch(kind: Kind): SampleSale {
  // One id for both the order and the sale around it, and a new one at each call.
  const offlineId = newId();
  const createDto: CreatePosOrderDto = {
    sessionId: SAMPLE_TILL,
    waiterId: memberId(SELLER),
    channel: 'POS',
    locationId: BRANCHES.center,
    tableId: tableId('1'),
    diningMode: 'DINE_IN',
    offlineId,
    items: ITEMS,
  };
  // The kind spreads this order first, so the discounted one can replace the null.
  return KINDS[kind]({
    createDto,
    offlineId,
    discount: null,
    shown: { lines: LINES, table: '1', tenders: { [transfer.paymentMethodId]: 'Transferencia' } },
  });
}
