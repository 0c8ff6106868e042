/*
 * Sets the demo to a busy lunch and describes the pages and sheets on which actions depend on
 * rights. startLunch changes the demo's state, and placesOf then reads that state to find sample
 * records and put their ids into addresses. The order matters: the lookups for a draft and for web
 * orders count on what the set-up leaves behind. The places come back in three lists, so that each
 * can be handled on its own.
 */
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { itemId, supplierId } from '#demo/seed/inventory';
import { memberId } from '#demo/seed/people';
import { addQueue, reservationId } from '#demo/seed/reservations';
import { roleId } from '#demo/seed/roles';
import type { Demo } from '#demo/startDemo';
import type { State } from '#demo/state';
import { callsOf } from '../../e2e/sell';

/**
 * A string or a pattern names a control, while a function does something that no single control
 * stands for. It takes no arguments and its result is ignored.
 */
type Step = string | RegExp | (() => void);

/** Opens from the page with a press, or several: over it or, as a part that was folded, in it. */
export type Sheet = {
  /** As the table calls it. */
  name: string;
  /**
   * Several steps form a path and keep their order, since a later one may only be there after an
   * earlier one.
   */
  opener: Step | Step[];
  /**
   * Either true or left out. The type rules out false, so a sheet that isn't a part simply omits
   * it.
   */
  isPart?: true;
};

/**
 * The offset is written out, so this is the same moment in whatever time zone the machine runs:
 * 12:00 at -04:00 is 16:00 UTC.
 */
export const FRIDAY_NOON = new Date('2026-05-08T12:00:00-04:00');

/**
 * The path is a complete address with its ids already filled in, so a place belongs to the state
 * it was made from and shouldn't be kept across a reset of the demo.
 */
export type Place = { name: string; path: string; sheets?: Sheet[] };

/**
 * Takes the first match in the order in which the rows were added to the map, so a row added later
 * doesn't change the choice as long as an earlier one fits. The outcome of the search goes through
 * found, together with a label for what was sought.
 */
const first = <Row>(rows: Map<string, Row>, fits: (row: Row) => boolean) =>
  found([...rows.values()].find(fits), 'the sample');

/** Lunch on a Friday, when everything that asks for a right is going on. */
export async function startLunch(demo: Demo) {
  // Has to come first, because everything below adds to or alters the state that this puts in
  // place.
  demo.reset('busy-lunch', FRIDAY_NOON);
  addQueue(demo);
  // The id is kept because the same order is converted below. It is placed as already paid.
  const { id } = placeOnlineOrder(demo, {
    paymentStatus: 'PAID',
    items: [{ product: 'Barros Luco' }],
  });
  // The conversion goes through a request made as this member of staff, not by a direct change to
  // the state. It is awaited, so the order has been dealt with before the function ends.
  const send = await callsOf(demo, 'caja@boldo.test');
  await send(`online-orders/${id}/convert`);
  // Turns the purchase order that was added last into a draft, in place, so that placesOf finds
  // one. With no purchase orders the change lands on a throwaway object and nothing happens. There
  // must be at least two for both lookups to succeed: with a single one, none would be left that
  // isn't a draft.
  Object.assign([...demo.state.purchaseOrders.values()].at(-1) ?? {}, { status: 'DRAFT' });
}

/** Where people find actions that not everybody may take, in three parts that are read side by side. */
export function placesOf({ orders, onlineOrders, purchaseOrders, giftCards }: State) {
  // Inside the callback, table is the row's own field and tableId the imported function; without
  // the new name the field would hide the function.
  const eating = first(orders, ({ tableId: table }) => table === tableId('2')).id;
  const paid = first(orders, ({ status }) => status === 'COMPLETED').id;
  // The three web orders are searched for separately, by status or by channel. Nothing keeps them
  // apart: if the first pending order had also come in by QR, asked and unpaid would be the same
  // one.
  const asked = first(onlineOrders, ({ status }) => status === 'PENDING').id;
  const unpaid = first(onlineOrders, ({ channel }) => channel === 'QR').id;
  const accepted = first(onlineOrders, ({ status }) => status === 'PREPARING').id;
  // Any status but DRAFT will do here, so this lookup and the next can never give the same
  // purchase order.
  const ordered = first(purchaseOrders, ({ status }) => status !== 'DRAFT').id;
  const draft = first(purchaseOrders, ({ status }) => status === 'DRAFT').id;
  const card = first(giftCards, ({ code }) => code === SAMPLE_CARDS.full).id;
  // Shared by the product's page and by its form and extras, which add /edit and /modifiers to it,
  // so all of them show the same product.
  const sandwich = `/catalog/${productId('Barros Luco')}`;
  // Patterns that end in a comma keep similar numbers apart: /^Mesa 3,/ fits a name that begins
  // "Mesa 3," but not one that begins "Mesa 30,".
  const daily: Place[] = [
    {
      name: 'Home',
      path: '/home',
    },
    {
      name: 'Terminal',
      path: '/pos',
    },
    {
      name: 'Orders',
      path: '/orders',
    },
    {
      name: 'Order of a table',
      path: `/orders/${eating}`,
      sheets: [
        {
          name: 'more',
          opener: 'Más acciones de la orden',
        },
      ],
    },
    {
      name: 'Paid order',
      path: `/orders/${paid}`,
      sheets: [{ name: 'more', opener: 'Más acciones de la orden' }],
    },
    {
      name: 'Web orders',
      path: '/pos-online-orders',
    },
    {
      name: 'Web order',
      path: `/pos-online-orders/${asked}`,
    },
    {
      name: 'Order from a table that pays first',
      path: `/pos-online-orders/${unpaid}`,
    },
    {
      name: 'Accepted web order',
      path: `/pos-online-orders/${accepted}`,
    },
    {
      name: 'Room',
      path: '/pos-tables',
      sheets: [
        {
          name: 'free table',
          opener: /^Mesa 3,/,
        },
      ],
    },
    {
      name: 'QR points',
      path: '/pos-qr-points',
      sheets: [{ name: 'of a table', opener: /^Mesa 2,/ }],
    },
    {
      name: 'Till',
      path: '/pos-session',
    },
    {
      name: 'All tills',
      path: '/pos-all-sessions',
      sheets: [{ name: 'one of them', opener: /^Caja de /, isPart: true }],
    },
    {
      name: 'Kitchen',
      path: '/kds',
    },
    {
      name: 'Reservations',
      path: '/reservations',
    },
    {
      name: 'Reservation',
      path: `/reservations/${reservationId('Macarena Ortiz')}`,
    },
    {
      name: 'Confirmed reservation',
      path: `/reservations/${reservationId('Familia Quilodrán')}`,
    },
    { name: 'Calendar', path: '/reservations/calendar' },
    { name: 'Free hours', path: '/reservations/availability' },
    {
      name: 'Waitlist',
      path: '/reservations/waitlist',
    },
    {
      name: 'Shifts',
      path: '/team/shifts',
    },
    {
      name: 'Product',
      path: sandwich,
    },
    { name: 'Settings', path: '/settings' },
  ];
  // Different products serve the variants, the stock and the combo, because each page needs a
  // product that has such a thing to show. Their ids come from the names in the seed, so renaming
  // a product there means changing it here.
  const goods: Place[] = [
    { name: 'Products', path: '/catalog' },
    {
      name: 'Product’s form',
      path: `${sandwich}/edit`,
    },
    {
      name: 'Product’s variants',
      path: `/catalog/${productId('Pizza de la casa')}/variants`,
      sheets: [{ name: 'one of them', opener: /^Editar presentación / }],
    },
    {
      name: 'Product’s extras',
      path: `${sandwich}/modifiers`,
      sheets: [
        {
          name: 'shared credits',
          opener: /^Créditos compartidos/,
          isPart: true,
        },
        { name: 'rules', opener: 'Editar reglas' },
      ],
    },
    {
      name: 'Product’s stock',
      path: `/catalog/${productId('Empanada de pino')}/inventory`,
      sheets: [
        {
          name: 'what sales take',
          opener: 'Existencias y descuento al vender',
          isPart: true,
        },
      ],
    },
    {
      name: 'Combo',
      path: `/catalog/${productId('Colación')}/bundle`,
    },
    { name: 'New product', path: '/catalog/new' },
    { name: 'Categories', path: '/catalog/categories' },
    { name: 'Extras', path: '/catalog/modifiers' },
    { name: 'Menus', path: '/catalog/menus' },
    { name: 'Menu plans', path: '/catalog/menu-plans' },
    { name: 'Promotions', path: '/catalog/promotions' },
    { name: 'Recipes', path: '/catalog/recipes' },
    { name: 'Tax rates', path: '/catalog/tax-rates' },
    { name: 'Reviews', path: '/catalog/reviews' },
    {
      name: 'Inventory',
      path: '/inventory',
    },
    {
      name: 'Items',
      path: '/inventory/stock',
    },
    {
      name: 'Item',
      path: `/inventory/${itemId('Harina')}`,
    },
    { name: 'Production', path: '/inventory/production' },
    { name: 'Suppliers', path: '/inventory/suppliers' },
    {
      name: 'Supplier',
      path: `/inventory/suppliers/${supplierId('Carnes del Maule')}`,
    },
    {
      name: 'Purchase orders',
      path: '/inventory/purchase-orders',
    },
    {
      name: 'Purchase order',
      path: `/inventory/purchase-orders/${ordered}`,
    },
    {
      name: 'Drafted purchase order',
      path: `/inventory/purchase-orders/${draft}`,
    },
  ];
  // Only the gift card's address depends on the state passed in; the colleague and the role are
  // found by their e-mail and name in the seed.
  const office: Place[] = [
    { name: 'Kitchen set-up', path: '/kds-screens' },
    { name: 'Reports', path: '/reports' },
    { name: 'Advice', path: '/reports/insights' },
    {
      name: 'Report files',
      path: '/reports/export',
    },
    {
      name: 'Reservation settings',
      path: '/reservations/settings',
    },
    { name: 'Website', path: '/online/website' },
    { name: 'Loyalty program', path: '/loyalty/programs' },
    { name: 'Gift cards', path: '/loyalty/gift-cards' },
    {
      name: 'Gift card',
      path: `/loyalty/gift-cards/${card}`,
    },
    {
      name: 'Colleague',
      path: `/team/${memberId('caja@boldo.test')}`,
    },
    { name: 'Roles', path: '/team/roles' },
    {
      name: 'Role',
      path: `/team/roles/${roleId('Caja')}`,
      sheets: [
        {
          name: 'reports',
          opener: /^Reportes, /,
          isPart: true,
        },
      ],
    },
    { name: 'Invitations', path: '/team/invitations' },
    { name: 'Identity', path: '/settings/general' },
    {
      name: 'Branches',
      path: '/settings/branches',
      sheets: [{ name: 'a branch', opener: /^Boldo Centro/ }],
    },
    {
      name: 'Payment methods',
      path: '/settings/payment-methods',
    },
    { name: 'Taxes', path: '/settings/taxes' },
    {
      name: 'Printers',
      path: '/settings/printers',
      sheets: [
        {
          name: 'more',
          opener: 'Opciones avanzadas',
          isPart: true,
        },
      ],
    },
    { name: 'Terminal’s settings', path: '/settings/apps/pos' },
    { name: 'Own account', path: '/account' },
  ];
  // The lists are built anew on each call, so places from two calls are different objects even
  // where their names and paths agree.
  return { daily, goods, office };
}
