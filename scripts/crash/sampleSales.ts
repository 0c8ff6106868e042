/*
 * Makes up sales at random for a place and puts them into the offline queue. sampleSale draws
 * dishes, discount, table and way of paying, and returns a plain record; queueSale adds a kitchen
 * ticket and picks the write that fits the kind; expectedPayments tells from the same record which
 * amounts should arrive. The kind decides the shape of the input, so all three have to agree on
 * it.
 */
import { v5 } from 'uuid';
import { BRANCHES, CAFE, RESTAURANT } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { memberId } from '#demo/seed/people';
import { CAFE_TILL, SAMPLE_TILL } from '#demo/seed/tills';
import { serviceNow } from '@/core/dates/serviceClock';
import { toDecimal } from '@/core/money/money';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { cartDiscountAmount } from '@/domain/sales/cart/cartTotals';
import type { CartDiscount } from '@/domain/sales/cart/types';
import type { KitchenTicket } from '@/domain/sales/offline-queue/storage/queuedSale';
import {
  enqueueOfflineOpenTab,
  enqueueOfflineSale,
  enqueueOfflineSplit,
} from '@/domain/sales/offline-queue/storage/saleWrites';
import type { SyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import type { Random } from './random';

export type Place = {
  /** Who sells there. */
  email: string;
  /**
   * Members, products and payment methods are looked up under this tenant, and the ids of sales
   * are derived from it.
   */
  tenantId: string;
  locationId: string;
  sessionId: string;
  /** Where several sales follow one another. */
  tables: readonly string[];
  /**
   * At least one dish, because random.pick takes no empty list.
   */
  menu: readonly [[name: string, price: number], ...[name: string, price: number][]];
};

export const BOLDO: Place = {
  email: 'duena@boldo.test',
  tenantId: RESTAURANT,
  locationId: BRANCHES.center,
  sessionId: SAMPLE_TILL,
  tables: [tableId('1'), tableId('2')],
  menu: [
    ['Pastel de choclo', 9900],
    ['Cazuela de vacuno', 8900],
    ['Sopaipillas con pebre', 2990],
    ['Mote con huesillos', 3500],
  ],
};

/** What is weighed comes to centavos, too. */
export const CHEESE = { name: 'Queso de campo', kilos: 0.337, price: '4347.30' };

/** The other branch of the same business. */
export const BOLDO_BEACH: Place = {
  ...BOLDO,
  locationId: BRANCHES.beach,
  sessionId: 'till beach',
  tables: [],
};

export const ALIWEN: Place = {
  email: 'duena@aliwen.test',
  tenantId: CAFE,
  locationId: BRANCHES.cafe,
  sessionId: CAFE_TILL,
  tables: [],
  menu: [
    ['Espresso', 1990],
    ['Té o infusión', 1900],
    ['Medialuna', 1500],
  ],
};

/** A plain record, so that it can be handed to another process. */
export type SampleSale =
  | { kind: 'cash'; input: Parameters<typeof enqueueOfflineSale>[1] }
  | { kind: 'tab'; input: Parameters<typeof enqueueOfflineOpenTab>[1] }
  | { kind: 'split'; input: Parameters<typeof enqueueOfflineSplit>[1] };

const DISCOUNTS: readonly [CartDiscount, ...CartDiscount[]] = [
  // Of some sales, that is half a peso.
  { mode: 'PERCENT', value: 15, reason: 'Cliente frecuente' },
  { mode: 'FIXED', value: 990, reason: null },
];

/** What a till sells while it has no network. The name of the sale decides its id. */
export function sampleSale(name: string, place: Place, random: Random): SampleSale {
  const { tenantId, locationId, sessionId, tables, menu } = place;
  // Cash stands twice, so it comes up in half of the sales. The order of the draws matters: with
  // one more or one less, a seed gives other sales from there on.
  const kind = random.pick<SampleSale['kind']>(['cash', 'cash', 'tab', 'split']);
  // One to four lines of one to three pieces each; the same dish may come up on two lines.
  const lines = Array.from({ length: 1 + random.below(4) }, () => ({
    dish: random.pick(menu),
    quantity: 1 + random.below(3),
  }));
  const subtotal = lines.reduce((sum, { dish, quantity }) => sum + dish[1] * quantity, 0);
  const discount = random.chance(0.3) ? random.pick(DISCOUNTS) : null;
  const total = subtotal - cartDiscountAmount(discount, toDecimal(subtotal)).toNumber();

  // The tenant is the namespace and has to be a valid UUID. Two branches of one tenant get the
  // same id for the same name, so names must differ between them.
  const offlineId = v5(name, tenantId);
  // Half of the draws miss on purpose. With two tables, 0 and 1 seat the guests, while 2 and 3
  // find none and make it a takeaway. Without tables the draw is 0, which finds none either.
  const table = tables[random.below(2 * tables.length)];
  const createDto: CreatePosOrderDto = {
    sessionId,
    waiterId: memberId(place.email, tenantId),
    channel: 'POS',
    locationId,
    ...(table && { tableId: table }),
    diningMode: table ? 'DINE_IN' : 'TAKEAWAY',
    offlineId,
    items: lines.map(({ dish: [dish, price], quantity }) => ({
      productId: productId(dish, tenantId),
      quantity,
      unitPrice: price.toFixed(2),
    })),
  };
  const order = { createDto, offlineId, discount };
  const cash = paymentMethodId('Efectivo', tenantId);
  const card = paymentMethodId('Débito', tenantId);

  if (kind === 'tab') return { kind, input: order };
  if (kind === 'split') {
    // Of 9900 the first part is 500 to 9399, so at least 501 is left for the second. That takes
    // whatever remains, so both add up to the total; the tip comes on top.
    const first = 500 + random.below(total - 1000);
    const payments = [
      { lineId: 'first', paymentMethodId: cash, amount: first },
      { lineId: 'second', paymentMethodId: card, amount: total - first, tip: 700 },
    ];
    return { kind, input: { ...order, payments } };
  }
  // One sale in five costs 350 more. The amount already includes it: 9900 becomes 10250, with the
  // surcharge also named by itself.
  const surcharge = random.chance(0.2) ? 350 : 0;
  const input = { ...order, paymentMethodId: card, amount: total + surcharge, surcharge };
  return { kind, input };
}

export function queueSale(store: SyncStore, sale: SampleSale): Promise<void> {
  // The ticket goes into a copy, so the sale itself stays as it was drawn.
  const kitchenTicket = ticketOf(sale.input.createDto);
  switch (sale.kind) {
    case 'cash':
      return enqueueOfflineSale(store, { ...sale.input, kitchenTicket });
    case 'tab':
      return enqueueOfflineOpenTab(store, { ...sale.input, kitchenTicket });
    case 'split':
      return enqueueOfflineSplit(store, { ...sale.input, kitchenTicket });
  }
}

/** As of any cart. Without it, an order that arrives late looks like one of other guests at the same table. */
const ticketOf = ({ items }: CreatePosOrderDto): KitchenTicket => ({
  dishes: {
    createdAt: new Date(serviceNow()).toISOString(),
    items: items.map(({ quantity, unitPrice }, place) => ({
      id: `offline-${place}`,
      quantity,
      lineTotal: toDecimal(unitPrice).times(quantity).toFixed(2),
    })),
  } as PrintedOrder,
  tableLabel: null,
});

/** What the server should have in the end: the amount of every payment. */
export function expectedPayments(sale: SampleSale): number[] {
  // Tips are left out: a split of 9900 with a tip of 700 still gives two amounts that add up to
  // 9900. A surcharge is part of the amount and counts. A tab gives an empty list, as nobody has
  // paid yet.
  switch (sale.kind) {
    case 'cash':
      return [sale.input.amount];
    case 'tab':
      return [];
    case 'split':
      return sale.input.payments.map(({ amount }) => amount);
  }
}
