/*
 * Sells random carts and checks that what is printed of them adds up. `sell` posts an order with
 * random adjustments, `withoutNetwork` builds an offline order from the same items, and
 * `wrongBills` renders either one as two tickets and a page and returns the papers that fail. One
 * seeded generator feeds all of it, so the order of the draws decides what each bill holds.
 */
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { addUp } from '#tests/paper/addUp';
import { pageText } from '#tests/paper/pageText';
import { paperText } from '#tests/paper/paperText';
import { randomCart } from '#tests/paper/randomCart';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { formatCLP } from '@/core/money/money';
import { buildOfflinePrintOrder } from '@/domain/orders/buildOfflinePrintOrder';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import { mapDraftItem } from '@/domain/orders/orderItems';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { DraftItem, PosOrder } from '@/domain/orders/types';
import { cartDeposits, cartSubtotal } from '@/domain/sales/cart/cartTotals';
import { EMPTY_CART } from '@/domain/sales/cart/storedCart';
import { createRandom } from '../../scripts/crash/random';
import { formatReceipt } from './documents/formatReceipt';
import { receiptToHtml } from './receipts/receiptToHtml';
import { encodeReceipt } from './tickets/encodeReceipt';

/** Others by hand: `BILLS=5000 SEED=7 npx jest billsAddUp` */
const BILLS = Number(process.env.BILLS ?? 200);
const SEED = Number(process.env.SEED ?? 1);

/**
 * Shared by all bills: a draw that is added or left out changes everything after it, and a known
 * seed then gives other bills.
 */
const random = createRandom(SEED);
/**
 * The 1 lifts a draw of 0, so that no amount is nothing.
 */
const pesos = (limit: number) => 1 + random.below(limit);

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeAll(async () => {
  shift = await startTestShift();
});
afterAll(() => shift.end());

/** In a branch that changes its taxes and the order of its tickets from one guest to the next. */
async function sell(name: string) {
  const { branches, modifierGroups } = shift.demo.state;
  // Changes the groups of the running shift in place, so the next bill starts from what this one
  // left and draws anew.
  for (const group of modifierGroups.values()) group.ticketPriority = random.below(4);
  const taxMode = random.pick(['INCLUSIVE', 'EXCLUSIVE']);
  const settings = { taxMode, inventoryBlockOnInsufficient: false };
  // Has to happen before the order is posted, which is to be reckoned with this tax mode.
  Object.assign(branches.get(BRANCHES.center)?.settings ?? {}, settings);

  const diningMode = random.pick<DiningMode>(['DINE_IN', 'TAKEAWAY', 'DELIVERY']);
  const items = randomCart(shift.demo.state, random, diningMode);
  const json = {
    sessionId: SAMPLE_TILL,
    waiterId: memberId('duena@boldo.test'),
    channel: 'POS',
    offlineId: name,
    diningMode,
    items: items.map(mapDraftItem),
    ...(diningMode === 'DELIVERY' && { deliveryFee: pesos(4000) }),
  };
  const order = await apiClient.post('pos-orders', { json }).json<PosOrder>();
  const path = `pos-orders/${order.id}`;
  const adjust = (adjustment: object) =>
    apiClient.post(`${path}/adjustments`, { json: adjustment });
  // Half of the time the percentage is meant for the first item. Otherwise this is undefined,
  // which JSON leaves out, and the discount names no item.
  const orderItemId = random.chance(0.5) ? order.items[0]?.id : undefined;
  // The three draws are independent: a bill may get no adjustment, or a percentage, a fixed
  // discount and a surcharge together. In the first, `pesos(40)` serves as a percentage.
  if (random.chance(0.3)) {
    await adjust({ type: 'DISCOUNT', mode: 'PERCENT', value: pesos(40), orderItemId });
  }
  if (random.chance(0.2)) await adjust({ type: 'DISCOUNT', mode: 'FIXED', value: pesos(900) });
  if (random.chance(0.2)) await adjust({ type: 'SURCHARGE', mode: 'FIXED', value: pesos(900) });
  // Fetched anew, because the answer to the first post is older than the adjustments.
  return { items, order: await apiClient.get(path).json<PosOrder>() };
}

/** What the till prints of a cart that it sells without network. */
function withoutNetwork(items: DraftItem[]) {
  const subtotal = cartSubtotal(items);
  const depositTotal = cartDeposits(items);
  const total = subtotal.plus(depositTotal);
  // A zero of the same kind as the other sums.
  const discountTotal = subtotal.minus(subtotal);
  const sums = { subtotal, discountTotal, depositTotal, total };
  // The sums come after `EMPTY_CART`, so that they replace what it has under the same names.
  return buildOfflinePrintOrder({ ...EMPTY_CART, ...sums, tableId: null, items });
}

/** The bills on which a guest finds a mistake. */
function wrongBills(order: PrintedOrder, items: DraftItem[]) {
  const receipt = formatReceipt(order, { businessName: 'Boldo' });
  const papers = [32, 48].map((cols) => paperText(encodeReceipt(receipt, cols), cols));
  const charged = formatCLP(order.total);
  // Measured items are left out. For two of a dish, some row has to end in "x2", two spaces and
  // the price of one.
  const menuPrices = items
    .filter(({ measureQuantity }) => !measureQuantity)
    .map(({ quantity, unitPrice }) => `x${quantity}  ${formatCLP(unitPrice)}`);
  // The first check looks at the tickets only, the second at the page, too. A ticket that fails
  // both is listed twice.
  return [
    ...papers.filter((rows) =>
      menuPrices.some((price) => !rows.some((row) => row.endsWith(price))),
    ),
    ...[...papers, pageText(receiptToHtml(receipt))].filter((rows) => {
      const { dishes, subtotal, sums, total } = addUp(rows);
      // Dishes must give the subtotal, and the sums the total. The last comparison catches a paper
      // that agrees with itself on a wrong amount.
      return dishes !== subtotal || sums !== total || formatCLP(total) !== charged;
    }),
  ].map((rows) => [`Charged are ${charged}:`, ...rows].join('\n'));
}

// One bill after another, since they share the branch's settings and the generator. Comparing with
// an empty list makes a failure show the whole paper.
it('whatever was ordered, each paper adds up to what is charged', async () => {
  for (let index = 0; index < BILLS; index++) {
    const { order, items } = await sell(`bill ${index}`);
    expect(wrongBills(order, items)).toEqual([]);
    expect(wrongBills(withoutNetwork(items), items)).toEqual([]);
  }
}, 600_000);
