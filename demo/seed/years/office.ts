/*
 * Writes what the office of the restaurant has left behind: packaging options, expired promotions,
 * menu plans, purchase orders, flour movements and changes of coins. Old records go before the
 * current ones, either through addBefore or by emptying the table and seeding the current ones
 * again at the end. Where a flow books the record, it gets a service set to the past, so the times
 * come out right.
 */
import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';
import { idOf } from '../../engine/ids';
import type { Service } from '../../engine/service';
import { bookCashMovement } from '../../flows/cashMovements';
import { isLow } from '../../flows/inventoryItems';
import { openPurchaseOrder } from '../../flows/purchaseBook';
import { moveStock } from '../../flows/stockBook';
import type { ProductSupplier } from '../../records/stock';
import { put, rowsOf, type State } from '../../state';
import { RESTAURANT } from '../businesses';
import { groupId, optionId, productId } from '../catalog';
import { itemId } from '../inventory';
import { menuId } from '../menus';
import { addPurchaseOrders } from '../purchaseOrders';
import { SAMPLE_TILL } from '../tills';
import { addBefore } from './addBefore';
import { serviceAt } from './serviceAt';
import { SHOP_GOODS, SHOP_MENU } from './shopGoods';

const HOUR_MS = 60 * 60_000;
const ORDERS = 400;
const PLANS = 150;
const PROMOTIONS = 130;
const CHANGES_OF_COINS = 60;
const PACKAGING = [
  ['Bolsa de papel', '100.00'],
  ['Bolsa reutilizable', '990.00'],
  ['Caja', '500.00'],
] as const;

/** Each kind of goods has its packaging to choose from, which every twelfth product offers. */
export function addPackaging(state: State): void {
  // The group and its assignments both derive their id from this name, so they must build it in
  // the same way.
  const nameOf = (good: string) => `Empaque de ${good.toLowerCase()}`;
  addBefore(state.modifierGroups, () => {
    for (const good of SHOP_GOODS) {
      const name = nameOf(good);
      const id = groupId(name);
      put(state.modifierGroups, {
        id,
        tenantId: RESTAURANT,
        name,
        description: null,
        ticketPriority: 1,
        isActive: true,
        deletedAt: null,
      });
      // Option names repeat in each group, so their ids are made from the name of the group as
      // well.
      PACKAGING.forEach(([option, priceDelta], sortOrder) => {
        put(state.modifierOptions, {
          id: optionId(name, option),
          tenantId: RESTAURANT,
          modifierGroupId: id,
          name: option,
          description: null,
          label: null,
          priceDelta,
          sortOrder,
          isActive: true,
          isDefault: false,
          linkedVariantId: null,
        });
      });
    }
  });
  const goods = SHOP_MENU.flatMap(({ name: good, products }) =>
    products.map(({ name }) => ({ good, id: productId(name) })),
  );
  // The index runs on through all kinds of goods, so a kind with few products may have none that
  // offers packaging.
  goods.forEach(({ good, id }, index) => {
    if (index % 12) return;
    // Guests may take one kind of packaging or none.
    put(state.modifierAssignments, {
      id: idOf(`packaging ${id}`),
      tenantId: RESTAURANT,
      productId: id,
      modifierGroupId: groupId(nameOf(good)),
      minSelect: 0,
      maxSelect: 1,
      required: false,
      freeIncludedQuantity: 0,
      allowMultiple: false,
      ingredientMode: false,
      displayMode: 'AUTO',
      creditPoolId: null,
      sortOrder: 0,
    });
  });
}

/** Discounts of weeks that have passed. */
export function addOldPromotions({ state, clock }: Service): void {
  const today = clock.now().getTime();
  addBefore(state.promotions, () => {
    // From the oldest week to the newest: 130 weeks ago becomes 'Semana 1', and last week 'Semana
    // 130'.
    for (let weeksAgo = PROMOTIONS; weeksAgo > 0; weeksAgo -= 1) {
      // Each lasts six days, so even the newest, which began seven days ago, ended yesterday.
      const start = today - weeksAgo * 7 * 24 * HOUR_MS;
      const good = SHOP_GOODS[weeksAgo % SHOP_GOODS.length] ?? '';
      put(state.promotions, {
        id: idOf(`promotion ${weeksAgo}`),
        tenantId: RESTAURANT,
        name: `Semana ${PROMOTIONS + 1 - weeksAgo}: ${good}`,
        description: null,
        type: 'ORDER_DISCOUNT',
        priority: 100,
        isActive: false,
        salesChannel: 'BOTH',
        startsAt: new Date(start).toISOString(),
        endsAt: new Date(start + 6 * 24 * HOUR_MS).toISOString(),
        stackable: true,
        exclusiveGroup: null,
        conditions: {},
        rewards: { discountType: 'PERCENT', discountValue: 10 },
        deletedAt: null,
      });
    }
  });
}

/** One for each day until tomorrow, whose plan is still a draft. */
export function addPlans({ state, clock }: Service): void {
  const today = isoDateInTz(clock.now(), 'America/Santiago');
  // Runs from 148 down to -1, which makes 150 plans. At -1 the date is tomorrow, and it is the
  // only one that is not published.
  for (let daysAgo = PLANS - 2; daysAgo >= -1; daysAgo -= 1) {
    put(state.menuPlans, {
      id: idOf(`menu plan ${daysAgo}`),
      tenantId: RESTAURANT,
      menuId: menuId('Carta'),
      date: addDays(today, -daysAgo),
      mealPeriod: 'ALL_DAY',
      startMinute: 0,
      endMinute: 24 * 60 - 1,
      locationId: null,
      notes: null,
      isPublished: daysAgo >= 0,
      deletedAt: null,
    });
  }
}

/** Of every twentieth order the goods are low and still on their way. */
export function addOldPurchases(service: Service): void {
  const { state, clock } = service;
  const goods = rowsOf(state.productSuppliers, RESTAURANT);
  // One list of goods for each supplier, also an empty one if it has none.
  const suppliers = rowsOf(state.suppliers, RESTAURANT).map(({ id }) =>
    goods.filter(({ supplierId }) => supplierId === id),
  );
  const isShort = ({ inventoryItemId }: ProductSupplier) => {
    const item = state.inventoryItems.get(inventoryItemId);
    return Boolean(item && isLow(item));
  };
  // Orders on their way list only goods that are low, so they may go only to suppliers who have
  // some. With the others such an order would have no lines.
  const sellers = suppliers.filter((links) => links.some(isShort));
  // The current orders are taken out here and written again at the end, so that they come after
  // the old ones.
  state.purchaseOrders.clear();
  for (let number = 0; number < ORDERS; number += 1) {
    const isOnItsWay = number % 20 === 0;
    const sources = isOnItsWay ? sellers : suppliers;
    // Takes the suppliers in turn, starting over when the list ends.
    const links = sources[number % sources.length] ?? [];
    // One order every 16 hours: the first is 6400 hours old, about 266 days, and the last 16.
    const then = new Date(clock.now().getTime() - (ORDERS - number) * 16 * HOUR_MS);
    const order = openPurchaseOrder(serviceAt(service, then), {
      tenantId: RESTAURANT,
      supplierId: links[0]?.supplierId ?? '',
      items: (isOnItsWay ? links.filter(isShort) : links.slice(0, 3)).map((link) => ({
        inventoryItemId: link.inventoryItemId,
        productSupplierId: link.id,
        quantityOrdered: '2',
        unitCost: link.costPerPurchaseUnit,
      })),
    });
    // Set after opening: what is not on its way counts as received in full, line by line.
    order.status = isOnItsWay ? 'SENT' : 'RECEIVED';
    if (!isOnItsWay) for (const line of order.lines) line.quantityReceived = line.quantityOrdered;
  }
  addPurchaseOrders(service);
}

/** Twenty times, bread took the flour that came in with the next sack: there is as much as before. */
export function bakeBread(service: Service): void {
  const { state, clock } = service;
  const flour = state.inventoryItems.get(itemId('Harina'));
  if (!flour) return;
  // One movement every five minutes, from 4000 minutes ago until five minutes ago.
  for (let left = 800; left > 0; left -= 1) {
    const then = serviceAt(service, new Date(clock.now().getTime() - left * 5 * 60_000));
    // True for 761, 721 and so on down to 1, twenty times. Each sack follows 39 deductions of 0.1,
    // which add up to its 3.9, so the stock is never lower than that below its start. Changing one
    // of these numbers alone would leave a surplus or a gap.
    const isSack = left % 40 === 1;
    moveStock(then, flour, isSack ? '3.9' : '-0.1', {
      type: isSack ? 'STOCK_RECEIPT' : 'ORDER_DEDUCTION',
    });
  }
}

/** As many notes go out of the till as coins come in. */
export function changeCoins(service: Service): void {
  // Does nothing unless the sample till has been opened before.
  const till = service.state.tills.get(SAMPLE_TILL);
  if (!till) return;
  // Sixty pairs make 120 movements. Each pair cancels itself out, so the expected cash does not
  // change.
  for (let times = 0; times < CHANGES_OF_COINS; times += 1) {
    bookCashMovement(service, till, { type: 'CASH_OUT', amount: '20000.00', reason: 'Billetes' });
    bookCashMovement(service, till, { type: 'CASH_IN', amount: '20000.00', reason: 'Sencillo' });
  }
}
