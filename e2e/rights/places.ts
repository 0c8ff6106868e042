/*
 * Lists the pages and sheets of the app on which actions depend on rights, along with the rights
 * and the staff that matter on each of them. startLunch first brings the demo into a state in
 * which those pages have something to act on. placesOf then looks up the records it needs and
 * builds the paths from their ids, so it has to be given the state of the same demo after that.
 * The readers in offeredActions take the paths and the sheets from here and read the names of what
 * can be pressed.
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
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { callsOf } from '../sell';

/** Those who work for their managers. */
export type Staff = 'cashier' | 'waiter' | 'cook';

/**
 * What a page and a sheet have in common. Sheet names such as "more" and "quick actions" come back
 * on several pages, so a sheet is identified only together with its place. Where "asks" is left
 * out, as for "Categories", there is no right to take away. The keys are typed, so a misspelt
 * right doesn't compile.
 */
type Actions = {
  /** As the table calls it. */
  name: string;
  /**
   * The rights that give its actions, each of which is taken from the owner once. One that opens the page
   * itself comes last.
   */
  asks?: PermissionKey[];
};

/** Opens with one press on the page: over it or, as a part that was folded, in it. */
export type Sheet = Actions & { opener: string | RegExp; isPart?: true };

/**
 * The same instant on any machine, because the offset is part of it. The demo is reset to it, and
 * a page that is opened on this lunch needs its own clock set to match, or reservations and shifts
 * would be shown as earlier or later than they are.
 */
export const FRIDAY_NOON = new Date('2026-05-08T12:00:00-04:00');

/**
 * One page with the sheets that open from it. The rights of a sheet are listed with the sheet and
 * not with its page, even where both depend on the same one, as "Product’s stock" does with
 * INVENTORY_ITEM_MANAGE.
 */
export type Place = Actions & {
  /**
   * Has to be the bare path, without a query: goTo compares it with location.pathname and takes
   * any difference for a redirect, which counts as not being let in.
   */
  path: string;
  /**
   * Each one is opened from the page itself, not from another sheet. If its opener can't be seen,
   * "open" gives null and presses nothing.
   */
  sheets?: Sheet[];
  /** Who comes here beside owner and manager, and one of those who shouldn't. */
  staff?: Staff[];
};

/**
 * Takes the first row that fits, in the order in which the rows were added. The case that none
 * fits is left to "found", so the callers can read the id at once. A sample that lacks such a row
 * shows up here and not later as a path with "undefined" in it.
 */
const first = <Row>(rows: Map<string, Row>, fits: (row: Row) => boolean) =>
  found([...rows.values()].find(fits), 'the sample');

/** Lunch on a Friday, when everything that asks for a right is going on. */
export async function startLunch(demo: Demo) {
  // This comes first because it sets up the scene anew. The queue, the web order and the draft are
  // laid on top of it.
  demo.reset('busy-lunch', FRIDAY_NOON);
  // Gives the waitlist page parties to call and to seat. Without them its buttons would be missing
  // for everybody, whatever their rights.
  addQueue(demo);
  // Already paid, because the page of an accepted web order is also read for the right to refund.
  const { id } = placeOnlineOrder(demo, {
    paymentStatus: 'PAID',
    items: [{ product: 'Barros Luco' }],
  });
  // The order is taken over through the same call that a signed-in cashier would make, not by
  // writing its status. Whatever the service does along with it is therefore done here as well.
  const send = await callsOf(demo, 'caja@boldo.test');
  await send(`online-orders/${id}/convert`);
  // Turns the purchase order that was added last into a draft. placesOf needs one draft and one
  // that is none, so the sample must hold at least two. With no purchase order at all the write
  // goes into an empty object and is lost.
  Object.assign([...demo.state.purchaseOrders.values()].at(-1) ?? {}, { status: 'DRAFT' });
}

/** Where people find actions that not everybody may take, in three parts that are read side by side. */
export function placesOf({ orders, onlineOrders, purchaseOrders, giftCards }: State) {
  // The guests at table 2 are still eating, so their order is open for discounts and for being
  // voided. The ids from here on are read once. A place keeps pointing to its record even if the
  // status changes later.
  const eating = first(orders, ({ tableId: table }) => table === tableId('2')).id;
  const paid = first(orders, ({ status }) => status === 'COMPLETED').id;
  // The two web orders differ in how far they are: one still waits for an answer and can be
  // accepted or rejected, while the other is already being prepared and can be refunded or voided.
  const asked = first(onlineOrders, ({ status }) => status === 'PENDING').id;
  const accepted = first(onlineOrders, ({ status }) => status === 'PREPARING').id;
  // Any status but DRAFT will do here. This one is read for receiving goods, and the draft below
  // for its approval.
  const ordered = first(purchaseOrders, ({ status }) => status !== 'DRAFT').id;
  const draft = first(purchaseOrders, ({ status }) => status === 'DRAFT').id;
  // Found by its code, since the page needs the id and the sample names its cards by code.
  const card = first(giftCards, ({ code }) => code === SAMPLE_CARDS.full).id;
  // Shared by the product's own page, its form and its extras, so these three show the same dish.
  // The variants, the stock and the combo use other products.
  const sandwich = `/catalog/${productId('Barros Luco')}`;
  // The pages of daily service. The openers rely on the lunch that startLunch sets up: "Mesa 3"
  // has to be free there for its sheet to offer a reservation. The comma in /^Mesa 3,/ keeps the
  // pattern from fitting "Mesa 30" too. In "staff" one who shouldn't get in stands beside those
  // who do, so a name in that list is no proof of access. For a folded part, such as one of the
  // tills, the reader leaves out what the page offered before and folds it again with a second
  // press, where a sheet is closed with Escape.
  const daily: Place[] = [
    {
      name: 'Home',
      path: '/home',
      asks: [
        'POS_CREATE_ORDER',
        'POS_OPEN_SESSION',
        'ONLINE_ORDER_VIEW',
        'RESERVATION_VIEW',
        'INVENTORY_ADJUST',
        'CATALOG_VIEW',
        'REPORTS_DAILY',
      ],
    },
    {
      name: 'Terminal',
      path: '/pos',
      staff: ['cashier', 'waiter', 'cook'],
      sheets: [
        {
          name: 'quick actions',
          opener: 'Acciones rápidas',
          asks: ['POS_OPEN_SESSION', 'INVENTORY_OPENING_COUNT', 'POS_VIEW_HISTORY'],
        },
      ],
    },
    {
      name: 'Orders',
      path: '/orders',
      staff: ['cashier', 'waiter'],
      asks: ['ONLINE_ORDER_VALIDATE', 'ONLINE_ORDER_VIEW', 'POS_VIEW_HISTORY'],
    },
    {
      name: 'Order of a table',
      path: `/orders/${eating}`,
      staff: ['cashier'],
      asks: ['POS_CREATE_ORDER', 'POS_APPLY_DISCOUNT'],
      sheets: [
        {
          name: 'more',
          opener: 'Más acciones de la orden',
          asks: [
            'POS_CREATE_ORDER',
            'POS_VOID_ORDER',
            'POS_REPRINT_RECEIPT',
            'POS_REPRINT_KITCHEN_TICKET',
          ],
        },
      ],
    },
    {
      name: 'Paid order',
      path: `/orders/${paid}`,
      staff: ['cashier'],
      asks: ['DTE_ISSUE'],
      sheets: [{ name: 'more', opener: 'Más acciones de la orden', asks: ['POS_REPRINT_RECEIPT'] }],
    },
    {
      name: 'Web orders',
      path: '/pos-online-orders',
      staff: ['cashier'],
      asks: ['ONLINE_ORDER_VALIDATE', 'CUSTOMERS_VIEW'],
    },
    {
      name: 'Web order',
      path: `/pos-online-orders/${asked}`,
      staff: ['cashier', 'waiter'],
      asks: ['ONLINE_ORDER_VALIDATE', 'ONLINE_ORDER_REJECT', 'POS_CREATE_ORDER'],
    },
    {
      name: 'Accepted web order',
      path: `/pos-online-orders/${accepted}`,
      staff: ['cashier'],
      asks: ['ONLINE_ORDER_VALIDATE', 'POS_REFUND', 'POS_VOID_ORDER', 'POS_CREATE_ORDER'],
    },
    {
      name: 'Room',
      path: '/pos-tables',
      staff: ['cashier', 'waiter'],
      asks: ['BRANCH_SETTINGS_EDIT'],
      sheets: [
        {
          name: 'quick actions',
          opener: 'Acciones rápidas',
          asks: ['TABLE_SERVICE_ATTEND', 'BRANCH_SETTINGS_EDIT'],
        },
        {
          name: 'free table',
          opener: /^Mesa 3,/,
          asks: ['RESERVATION_CREATE', 'WEBSITE_VIEW', 'BRANCH_SETTINGS_EDIT'],
        },
      ],
    },
    {
      name: 'QR points',
      path: '/pos-qr-points',
      staff: ['cashier'],
      sheets: [{ name: 'of a table', opener: /^Mesa 2,/ }],
    },
    {
      name: 'Till',
      path: '/pos-session',
      staff: ['cashier', 'waiter'],
      asks: ['POS_CASH_IN', 'POS_CASH_OUT'],
    },
    {
      name: 'All tills',
      path: '/pos-all-sessions',
      sheets: [
        { name: 'one of them', opener: /^Caja de /, isPart: true, asks: ['POS_CLOSE_SESSION'] },
      ],
    },
    {
      name: 'Kitchen',
      path: '/kds',
      staff: ['cook', 'waiter'],
      asks: ['KDS_MARK_READY', 'BRANCH_SETTINGS_EDIT'],
    },
    {
      name: 'Reservations',
      path: '/reservations',
      staff: ['waiter', 'cook'],
      asks: ['RESERVATION_CREATE'],
    },
    {
      name: 'Reservation',
      path: `/reservations/${reservationId('Macarena Ortiz')}`,
      asks: ['RESERVATION_EDIT', 'RESERVATION_CONFIRM', 'RESERVATION_CANCEL'],
    },
    {
      name: 'Confirmed reservation',
      path: `/reservations/${reservationId('Familia Quilodrán')}`,
      staff: ['waiter'],
      asks: ['RESERVATION_SEAT'],
    },
    { name: 'Calendar', path: '/reservations/calendar', asks: ['RESERVATION_CREATE'] },
    { name: 'Free hours', path: '/reservations/availability', asks: ['RESERVATION_CREATE'] },
    {
      name: 'Waitlist',
      path: '/reservations/waitlist',
      asks: ['RESERVATION_EDIT', 'RESERVATION_SEAT'],
    },
    {
      name: 'Shifts',
      path: '/team/shifts',
      staff: ['cook'],
      asks: ['STAFF_SHIFT_CLOCK', 'STAFF_SHIFT_MANAGE'],
    },
    {
      name: 'Product',
      path: sandwich,
      staff: ['cashier'],
      asks: ['CATALOG_EDIT_PRODUCT', 'INVENTORY_VIEW'],
    },
    { name: 'Settings', path: '/settings', staff: ['cashier', 'waiter', 'cook'] },
  ];
  // Catalog and inventory. No place here names staff, so these are about the owner and the
  // manager. Pages without "asks" are listed all the same, because what they offer can still
  // differ between the two. The names in the paths, such as "Harina" or "Colación", must exist in
  // the seeds, and renaming one there means changing it here.
  const goods: Place[] = [
    { name: 'Products', path: '/catalog', asks: ['CATALOG_CREATE_PRODUCT'] },
    {
      name: 'Product’s form',
      path: `${sandwich}/edit`,
      asks: ['CATALOG_EDIT_PRODUCT', 'CATALOG_DELETE_PRODUCT'],
    },
    {
      name: 'Product’s variants',
      path: `/catalog/${productId('Pizza de la casa')}/variants`,
      asks: ['CATALOG_EDIT_PRODUCT', 'INVENTORY_VIEW'],
      sheets: [
        { name: 'one of them', opener: /^Editar presentación /, asks: ['CATALOG_PRICING_MANAGE'] },
      ],
    },
    {
      name: 'Product’s extras',
      path: `${sandwich}/modifiers`,
      asks: ['CATALOG_EDIT_PRODUCT'],
      sheets: [
        {
          name: 'shared credits',
          opener: /^Créditos compartidos/,
          isPart: true,
          asks: ['CATALOG_MODIFIERS_MANAGE'],
        },
        { name: 'rules', opener: 'Editar reglas', asks: ['CATALOG_MODIFIERS_MANAGE'] },
      ],
    },
    {
      name: 'Product’s stock',
      path: `/catalog/${productId('Empanada de pino')}/inventory`,
      asks: ['CATALOG_EDIT_PRODUCT', 'INVENTORY_ITEM_MANAGE', 'INVENTORY_VIEW'],
      sheets: [
        {
          name: 'what sales take',
          opener: 'Existencias y descuento al vender',
          isPart: true,
          asks: ['INVENTORY_ITEM_MANAGE', 'CATALOG_EDIT_PRODUCT'],
        },
      ],
    },
    {
      name: 'Combo',
      path: `/catalog/${productId('Colación')}/bundle`,
      asks: ['CATALOG_EDIT_PRODUCT'],
    },
    { name: 'New product', path: '/catalog/new', asks: ['CATALOG_CREATE_PRODUCT'] },
    { name: 'Categories', path: '/catalog/categories' },
    { name: 'Extras', path: '/catalog/modifiers' },
    { name: 'Menus', path: '/catalog/menus' },
    { name: 'Menu plans', path: '/catalog/menu-plans' },
    { name: 'Promotions', path: '/catalog/promotions' },
    { name: 'Recipes', path: '/catalog/recipes' },
    { name: 'Tax rates', path: '/catalog/tax-rates', asks: ['BRANCH_SETTINGS_EDIT'] },
    { name: 'Reviews', path: '/catalog/reviews' },
    {
      name: 'Inventory',
      path: '/inventory',
      asks: [
        'INVENTORY_VIEW',
        'INVENTORY_ADJUST',
        'PURCHASE_ORDER_MANAGE',
        'PURCHASE_ORDER_VIEW',
        'SUPPLIER_VIEW',
        'DEMAND_FORECAST_VIEW',
        'CATALOG_VIEW',
      ],
    },
    {
      name: 'Items',
      path: '/inventory/stock',
      asks: ['INVENTORY_ITEM_MANAGE', 'INVENTORY_ADJUST', 'PURCHASE_ORDER_MANAGE'],
    },
    {
      name: 'Item',
      path: `/inventory/${itemId('Harina')}`,
      asks: ['INVENTORY_ITEM_MANAGE', 'INVENTORY_ADJUST', 'SUPPLIER_VIEW', 'SUPPLIER_MANAGE'],
    },
    { name: 'Production', path: '/inventory/production', asks: ['CATALOG_COMPOSITE_MANAGE'] },
    { name: 'Suppliers', path: '/inventory/suppliers', asks: ['SUPPLIER_MANAGE'] },
    {
      name: 'Supplier',
      path: `/inventory/suppliers/${supplierId('Carnes del Maule')}`,
      asks: ['SUPPLIER_MANAGE'],
    },
    {
      name: 'Purchase orders',
      path: '/inventory/purchase-orders',
      asks: ['PURCHASE_ORDER_MANAGE', 'SETTINGS_GENERAL_EDIT'],
    },
    {
      name: 'Purchase order',
      path: `/inventory/purchase-orders/${ordered}`,
      asks: ['PURCHASE_ORDER_MANAGE', 'INVENTORY_RECEIVE_PURCHASE_ORDER'],
    },
    {
      name: 'Drafted purchase order',
      path: `/inventory/purchase-orders/${draft}`,
      asks: ['PURCHASE_ORDER_APPROVE'],
    },
  ];
  // Reports, settings, loyalty and the team, again without staff. The colleague whose page is read
  // is the same cashier who takes over the web order in startLunch. The opener for the role's
  // reports ends in a comma and a space, so it fits a button whose name goes on after "Reportes",
  // not one with that word alone.
  const office: Place[] = [
    { name: 'Kitchen set-up', path: '/kds-screens' },
    { name: 'Reports', path: '/reports', asks: ['REPORTS_DAILY', 'REPORTS_FINANCIAL_DETAILED'] },
    {
      name: 'Report files',
      path: '/reports/export',
      asks: ['REPORTS_DAILY', 'REPORTS_FINANCIAL_DETAILED'],
    },
    {
      name: 'Reservation settings',
      path: '/reservations/settings',
      asks: ['RESERVATION_MANAGE_AVAILABILITY', 'RESERVATION_MANAGE_SETTINGS'],
    },
    { name: 'Website', path: '/online/website', asks: ['WEBSITE_PUBLISH'] },
    { name: 'Loyalty program', path: '/loyalty/programs', asks: ['LOYALTY_MANAGE'] },
    { name: 'Gift cards', path: '/loyalty/gift-cards', asks: ['GIFT_CARD_ISSUE'] },
    {
      name: 'Gift card',
      path: `/loyalty/gift-cards/${card}`,
      asks: ['GIFT_CARD_ISSUE', 'GIFT_CARD_VOID'],
    },
    {
      name: 'Colleague',
      path: `/team/${memberId('caja@boldo.test')}`,
      asks: ['USERS_EDIT', 'USERS_ASSIGN_ROLES', 'USERS_MANAGE_PERMISSIONS', 'USERS_MANAGE_PIN'],
    },
    { name: 'Roles', path: '/team/roles', asks: ['ROLES_MANAGE'] },
    {
      name: 'Role',
      path: `/team/roles/${roleId('Caja')}`,
      sheets: [
        {
          name: 'reports',
          opener: /^Reportes, /,
          isPart: true,
          asks: ['ROLES_ASSIGN_PERMISSIONS'],
        },
      ],
    },
    { name: 'Invitations', path: '/team/invitations', asks: ['INVITATIONS_CREATE'] },
    { name: 'Identity', path: '/settings/general', asks: ['WEBSITE_EDIT'] },
    {
      name: 'Branches',
      path: '/settings/branches',
      asks: ['BRANCH_CREATE', 'BRANCH_EDIT'],
      sheets: [{ name: 'a branch', opener: /^Boldo Centro/, asks: ['BRANCH_DELETE'] }],
    },
    {
      name: 'Payment methods',
      path: '/settings/payment-methods',
      asks: ['SETTINGS_PAYMENT_METHODS_EDIT'],
    },
    { name: 'Taxes', path: '/settings/taxes', asks: ['BRANCH_SETTINGS_EDIT', 'CATALOG_VIEW'] },
    {
      name: 'Printers',
      path: '/settings/printers',
      asks: ['SETTINGS_PRINTERS_EDIT'],
      sheets: [
        {
          name: 'more',
          opener: 'Opciones avanzadas',
          isPart: true,
          asks: ['SETTINGS_PRINTERS_EDIT'],
        },
      ],
    },
    { name: 'Terminal’s settings', path: '/settings/apps/pos', asks: ['BRANCH_SETTINGS_EDIT'] },
    { name: 'Own account', path: '/account', asks: ['USERS_MANAGE_PIN'] },
  ];
  return { daily, goods, office };
}
