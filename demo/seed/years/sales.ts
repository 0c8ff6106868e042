/*
 * Sells in all branches over three years and derives from those orders what belongs to them: web
 * orders and kitchen tickets. Selling must come first, as addWebOrders and printTheirTickets read
 * the orders from the state. Days and tills are handled by workADay; here it is only decided which
 * days count, how much each branch sells and who keeps its tills.
 */
import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';
import { idOf } from '../../engine/ids';
import type { Service } from '../../engine/service';
import { writePaper } from '../../flows/kitchenPapers';
import { addPrintJob } from '../../flows/printJobs';
import type { OnlineOrder, Order } from '../../records/sales';
import { type Branch, put, rowsOf } from '../../state';
import { BRANCHES, RESTAURANT } from '../businesses';
import { memberId } from '../people';
import { printerId } from '../printers';
import { openTill } from '../tills';
import { openShop, workADay } from '../year';
import { tillKeepers } from './colleagues';
import { NAMES } from './names';
import { serviceAt } from './serviceAt';

const YEARS = 3;
const TICKETS = 600;

/** Every day of the last month, and one in two weeks of the years before: more would fill the memory. */
function daysBefore(today: string): string[] {
  // Counts down from 1095 to 1, so the days come out oldest first.
  const daysAgo = Array.from({ length: YEARS * 365 }, (_, index) => YEARS * 365 - index);
  // Keeps the last 30 days and, before them, every multiple of 14 from 42 to 1092: 106 days in
  // all.
  return daysAgo.filter((day) => day <= 30 || day % 14 === 0).map((day) => addDays(today, -day));
}

/** Day by day in all branches, of which Centro sells most. */
export function sellForYears({ state, clock }: Service, branches: readonly Branch[]): void {
  // One shop for all branches, so they share a single dice and do not repeat each other's sales.
  const shop = openShop(state);
  for (const day of daysBefore(isoDateInTz(clock.now(), 'America/Santiago'))) {
    // The branches are inside the loop over the days, so orders are stored and numbered day by day
    // across the chain.
    branches.forEach((branch, index) => {
      if (branch.id === BRANCHES.center) workADay(shop, branch, day, 16);
      else workADay(shop, branch, day, 3, tillKeepers(index));
    });
  }
}

/** Each branch sells today, too. */
export function openTheirTills(service: Service, branches: readonly Branch[]): void {
  branches.forEach(({ id: locationId }, index) => {
    // Centro is left out because openSampleTills gives it its till.
    if (locationId === BRANCHES.center) return;
    // The cashier is found by the index of the branch, which must match the one that addColleagues
    // used.
    const userId = memberId(tillKeepers(index).cashier);
    openTill(service, { id: idOf(`till ${locationId}`), tenantId: RESTAURANT, locationId, userId });
  });
}

/** What guests had ordered from outside, before it was sold. */
export function addWebOrders({ state }: Service): void {
  // Leaves the QR and ONLINE orders, and it is this filter that makes the cast of the channel
  // below hold.
  const sold = rowsOf(state.orders, RESTAURANT).filter(({ channel }) => channel !== 'POS');
  sold.forEach((order, index) => {
    const id = idOf(`web order ${index}`);
    const customerName = NAMES[index % NAMES.length]?.name ?? '';
    // The order gets the same name as its web order, so the two can be recognised as one.
    order.orderName = customerName;
    // Points back to the order it was turned into and uses its items, time and first payment
    // method. All are paid and delivered, so nothing is left to do for them.
    put<OnlineOrder>(state.onlineOrders, {
      id,
      tenantId: RESTAURANT,
      branchId: order.locationId,
      shortCode: id.slice(0, 5).toUpperCase(),
      pickupToken: id.replaceAll('-', ''),
      customerName,
      customerPhone: null,
      customerEmail: null,
      status: 'DELIVERED',
      paymentStatus: 'PAID',
      paymentMethodId: order.payments[0]?.paymentMethodId ?? null,
      paymentProofUrl: null,
      channel: order.channel as OnlineOrder['channel'],
      diningMode: order.diningMode,
      tableId: null,
      deliveryAddress: null,
      scheduledAt: null,
      expiresAt: null,
      rejectedReason: null,
      notes: null,
      claimedBy: null,
      convertedToPosOrderId: order.id,
      items: order.items,
      createdAt: order.createdAt,
    });
  });
}

/** The kitchen of Centro has all its orders on paper, also of the guests who eat now. */
export function printTheirTickets(service: Service): void {
  const { state } = service;
  const print = (order: Order) => {
    // Queued as of the time of the order, so the ticket is as old as the meal.
    const { id } = addPrintJob(serviceAt(service, order.createdAt), RESTAURANT, {
      printerId: printerId('Cocina'),
      orderId: order.id,
      type: 'COMANDA_COCINA',
      payloadJson: writePaper(state, order),
    });
    const job = state.printJobs.get(id);
    // These are past tickets: marked as printed at the first attempt, they do not wait in the
    // queue.
    if (job) Object.assign(job, { status: 'PRINTED', attempts: 1 });
  };
  const orders = rowsOf(state.orders, RESTAURANT).filter(
    ({ locationId }) => locationId === BRANCHES.center,
  );
  // The last 600 of the table, so orders stored after this call get no ticket.
  orders.slice(-TICKETS).forEach(print);
}
