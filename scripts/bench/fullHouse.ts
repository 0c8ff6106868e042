/*
 * Brings a demo to a full evening and keeps it busy from a timer. fillHouse runs once and leaves a
 * standing load of tables and open orders, while startRush adds events on top until the function
 * it returns is called. Both work on the demo's records directly, without a page.
 */
import { found } from '#demo/engine/refusal';
import { tellKitchen } from '#demo/flows/kitchenLines';
import { changed, moveOrder } from '#demo/flows/orderBook';
import type { Order } from '#demo/records/sales';
import { tableId } from '#demo/seed/floor';
import { type Line, orderAt, payInCash } from '#demo/seed/staff';
import type { Demo } from '#demo/startDemo';
import { put } from '#demo/state';

const BUSIEST = { tables: 120, openOrders: 300 };
const IN_KITCHEN = 60;

export const DISHES: Line[] = [
  ['Barros Luco', 1],
  ['Charquicán', 1],
  ['Ave palta', 2],
];

/** By default, the busiest evening of the year. The tables of the usual room are still free. */
export function fillHouse(demo: Demo, house = BUSIEST) {
  const { tables } = demo.state;
  const sample = found(tables.get(tableId('1')), 'la mesa');
  // A room of 20 tables would get 100 more, with the codes 101 to 200. Orders beyond the last new
  // code get no table.
  const codes = Array.from({ length: house.tables - tables.size }, (_, index) =>
    String(101 + index),
  );
  for (const code of codes) put(tables, { ...sample, id: tableId(code), code });
  for (let count = 0; count < house.openOrders; count++) {
    const order = orderAt(demo, codes[count] ?? null, DISHES);
    // With 300 orders the first 240 are delivered, and the last 60 stay in the kitchen.
    if (count < house.openOrders - IN_KITCHEN) serve(demo, order);
  }
}

function serve(demo: Demo, order: Order) {
  for (const status of ['PREPARING', 'READY', 'DELIVERED'] as const) moveOrder(demo, order, status);
}

/** Lets the staff do something five times a second: mostly notes, and now and then a sale. */
export function startRush(demo: Demo) {
  // The rush sells without a table, so it takes none that a measurement seats guests at.
  const orders = [orderAt(demo, null, DISHES)];
  let step = 0;
  const timer = setInterval(() => {
    step++;
    if (step % 20 === 0) orders.push(orderAt(demo, null, DISHES));
    // Step 10 finds a single order and pays nothing. Step 20 adds a second and step 30 pays the
    // older one, so there is always one left to write notes on.
    if (step % 20 === 10 && orders.length > 1) payInCash(demo, found(orders.shift(), 'la orden'));
    const [order] = orders;
    if (!order) return;
    order.notes = `Apurar ${step}`;
    tellKitchen(demo, order, 'kds:order_incoming');
    changed(demo, order);
  }, 200);
  return () => clearInterval(timer);
}
