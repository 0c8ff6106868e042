/*
 * Runs `takeCartToTable` against the cart and sale stores, with the two dialogs mocked so that the
 * tests decide the answers. Each case in the table prepares a cart, then a shared body refuses the
 * question, lets the table close under it and finally agrees, comparing the cart after each stage.
 * The last test covers a cart begun by a colleague, where a different dialog asks. The stores
 * outlive a single test, so the reset before each one matters.
 */
import '@/core/device/writeBehindStorage';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import type { PosOrder } from '@/domain/orders/types';
import type { DiningTable } from '@/domain/room/tables/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { currentSale } from '@/domain/sales/checkout/sale-record/currentSale';
import { keepSale, noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import { useSentCarts } from '@/domain/sales/checkout/sale-record/sentCarts';
import { askEitherOr } from '@/ui/dialog/askEitherOr';
import { showDialog } from '@/ui/dialog/showDialog';
import { takeCartToTable } from './takeCartToTable';

jest.mock('@/ui/dialog/showDialog', () => ({ showDialog: jest.fn() }));
// Answers true to go on with the cart, false to empty it and null when nobody chose.
jest.mock('@/ui/dialog/askEitherOr', () => ({ askEitherOr: jest.fn() }));

const coffee = {
  productId: 'coffee',
  variantId: null,
  name: 'Café',
  quantity: 1,
  unitPrice: '1800.00',
  options: [],
  notes: null,
  modifierFreeQuota: {},
};
const table = { id: 't5', code: '5' } as DiningTable;
/** Its guests have paid, and order once more. */
const order = {
  id: 'o7',
  orderNumber: 7,
  status: 'PREPARING',
  total: '1800',
  amountPaid: '1800',
} as PosOrder;
/**
 * Differs from `order` in its status alone. That is enough for the cart to end with no attached
 * order and 'o7' as its `accountId`.
 */
const served: PosOrder = { ...order, status: 'DELIVERED' };
const other = { id: 'o8', orderNumber: 8 };

const ALLERGY = 'Alergia al maní';

const cart = () => useActiveOrderStore.getState();
/**
 * The token makes it visible later whether an approval moved with the lines or went with them.
 */
function pick() {
  cart().addItem(coffee);
  cart().setOverridePriceApprovalToken('approved');
}
/**
 * Note and customer fare differently when the lines join an open order: the note moves onto the
 * line, while the customer is left behind and has to be named in the question.
 */
function pickForAna() {
  pick();
  cart().updateNotes(ALLERGY);
  cart().setCustomer('c1', 'Ana');
}

// `mockReset` also drops answers queued with `mockResolvedValueOnce` and the call count, which the
// tests check exactly. Unless a test says otherwise, the dialog is then confirmed.
beforeEach(() => {
  cart().clearOrder();
  useSentCarts.setState(useSentCarts.getInitialState());
  jest.mocked(showDialog).mockReset().mockResolvedValue(true);
});

/**
 * Expected where a sent cart would change its order. Confirming empties the cart, so these cases
 * end with 0 lines.
 */
const WAS_SENT =
  'Ya se intentó enviarlos, así que no pueden pasar a la mesa 5. Si los necesitás, primero cobralos o guardalos.';

/**
 * An `order` of undefined stands for a free table. A `question` of null means that no dialog may
 * appear, and `lineCount` is what the cart holds after the move.
 */
type Case = [
  situation: string,
  prepare: () => void,
  order: PosOrder | undefined,
  question: string | null,
  lineCount: number,
];

it.each<Case>([
  ['nothing to a free table', () => {}, undefined, null, 0],
  ['what was picked first to a free table', pickForAna, undefined, null, 1],
  ['what was picked first to an open order', pick, order, null, 1],
  [
    'what was picked for a customer to an open order',
    pickForAna,
    order,
    'Si seguís, pasan a la mesa 5. No se suma el cliente de este pedido.',
    1,
  ],
  [
    'what was picked for another table, with a discount, to an open order',
    () => {
      // Two reasons meet in one message: the lines belong to table 3, and the discount and
      // customer can't follow. The guest note isn't mentioned, and the line is expected to carry
      // ALLERGY alone.
      pickForAna();
      cart().setTable('t3', '3');
      cart().addGuestNote('Alergia al látex');
      cart().setDiscount({ mode: 'PERCENT', value: 10, reason: null });
    },
    order,
    'Son de la mesa 3. Si seguís, pasan a la mesa 5. No se suma el descuento ni el cliente de este pedido.',
    1,
  ],
  [
    'what could not join the guests of its table to another order of theirs',
    () => {
      // The cart is already at t5, so its guests stay the same and no loss is announced, although
      // the lines do join order o7.
      pick();
      cart().setTable('t5', '5');
      cart().addGuestNote(ALLERGY);
    },
    order,
    null,
    1,
  ],
  [
    'the round of another order, not begun, to a free table',
    () => cart().attachToOrder(other),
    undefined,
    null,
    0,
  ],
  [
    'the round that was begun for the same order',
    () => {
      // The ids match, so nothing is attached again, and the `isPaid: true` set here is what the
      // final check finds.
      cart().attachToOrder({ ...order, isPaid: true });
      pick();
    },
    order,
    null,
    1,
  ],
  ['what was picked first beside an order that was handed over', pick, served, null, 1],
  [
    'the round that was begun before its order was handed over',
    () => {
      // The attached o7 is now the served order, which `cartFit` accepts through `servedId`. The
      // lines stay, but the cart is detached from o7.
      cart().attachToOrder(order);
      pick();
    },
    served,
    null,
    1,
  ],
  [
    'the round of another order beside one that was handed over',
    () => {
      // Here o8 is neither the order to join (null) nor the served one (o7), so the question is
      // due.
      cart().attachToOrder(other);
      pick();
    },
    served,
    'Son de la cuenta #8. Si seguís, pasan a la mesa 5.',
    1,
  ],
  [
    'the products of another table',
    () => {
      pick();
      cart().setTable('t3', '3');
    },
    undefined,
    'Son de la mesa 3. Si seguís, pasan a la mesa 5.',
    1,
  ],
  [
    'the round of another order',
    () => {
      cart().attachToOrder(other);
      pick();
    },
    undefined,
    'Son de la cuenta #8. Si seguís, pasan a la mesa 5.',
    1,
  ],
  [
    'a sale without answer to a free table, as the same sale',
    () => {
      // Although the cart counts as sent, its order stays null, so it remains the same sale. The
      // shared body checks that `committedOfflineId` is unchanged.
      pick();
      currentSale();
    },
    undefined,
    null,
    1,
  ],
  [
    'a sale without answer, changed since, to an open order',
    () => {
      // The order would change from null to o7. Having been sent outweighs everything else then,
      // and both lines, coffee and tea, have to go.
      pick();
      currentSale();
      cart().addItem({ ...coffee, productId: 'tea' });
    },
    order,
    WAS_SENT,
    0,
  ],
  [
    'a sale that may be saved at its own table, to an open order',
    () => {
      pick();
      cart().setTable('t3', '3');
      // Noting and keeping the sale makes the warning longer: the order of table 3 may exist
      // already, and emptying the cart cancels it.
      const sale = currentSale();
      noteSale(sale, 'orderSent');
      keepSale(sale);
    },
    order,
    `${WAS_SENT} La orden de la mesa 3 puede estar guardada, y al vaciar el carrito se anula.`,
    0,
  ],
  [
    'a sale of which the device only knows that it was sent, to an open order',
    () => {
      // No sale is recorded here. The commit on the cart has to be enough for the warning.
      pick();
      cart().commit();
    },
    order,
    WAS_SENT,
    0,
  ],
  [
    'a round without answer, changed since, to a free table',
    () => {
      cart().attachToOrder(other);
      pick();
      // Read before the tea is added, so that the recorded round differs from what the cart holds
      // when it is taken to the table.
      const lines = cart().items;
      const round = { cartId: cart().commit(), tenantId: null, orderId: other.id, lines };
      useSentCarts.setState({ rounds: [round] });
      cart().addItem({ ...coffee, productId: 'tea' });
    },
    undefined,
    WAS_SENT,
    0,
  ],
])('takes %s', async (_situation, prepare, open, question, lineCount) => {
  prepare();
  // Read before the snapshot and the move, to compare with the cart at a free table afterwards.
  const { committedOfflineId } = cart();
  const before = cart().snapshotCart();
  if (question) {
    // The first call is refused by this single answer. The second is confirmed by the default but
    // finds the table closed, so both have to answer false.
    jest.mocked(showDialog).mockResolvedValueOnce(false);
    expect(await takeCartToTable(table, open, () => true)).toBe(false);
    expect(showDialog).toHaveBeenCalledWith(expect.objectContaining({ message: question }));
    // The table was closed under the question.
    expect(await takeCartToTable(table, open, () => false)).toBe(false);
    // Neither a refusal nor a late confirmation may leave a half-moved cart.
    expect(cart().snapshotCart()).toEqual(before);
  }

  expect(await takeCartToTable(table, open, () => true)).toBe(true);
  // Refused, closed and agreed make three questions. Without a reason to ask, the count stays at
  // 0.
  expect(showDialog).toHaveBeenCalledTimes(question ? 3 : 0);
  expect(cart()).toMatchObject({
    place: { tableId: 't5', tableLabel: '5', accountId: open === served ? 'o7' : null },
    diningMode: 'DINE_IN',
  });
  // Compared by identity: `served` has the same id as `order`, but must not be attached.
  const joined = open === order ? { id: 'o7', orderNumber: 7, isPaid: true } : null;
  expect(cart().attachedOrder).toEqual(joined);
  expect(cart().items).toHaveLength(lineCount);
  // A manager has allowed the prices of these lines, wherever they go.
  expect(cart().overridePriceApprovalToken).toBe(lineCount > 0 ? 'approved' : null);
  // At a free table the customer stays, and so does the id under which the sale was committed,
  // since the sale is still the same one.
  if (!open) expect(cart()).toMatchObject({ customerId: before.customerId, committedOfflineId });
  // The first entry is the note of the whole cart, the second that of its line. On joining o7 the
  // pair turns from [ALLERGY, null] into [null, ALLERGY].
  const toldCooks = [cart().notes, ...cart().items.map(({ notes }) => notes)];
  if (before.notes) expect(toldCooks).toEqual(joined ? [null, ALLERGY] : [ALLERGY, null]);
  // The terminal is open for that table, whatever becomes of the products.
  for (const { localId } of cart().items) cart().removeItem(localId);
  // Removing the last line must not take the table away from the cart.
  expect(cart()).toMatchObject({ place: { tableId: 't5', tableLabel: '5' } });
});

// `goesOn` is the second answer to the dialog: true keeps the one line, false leaves none.
it.each([
  ['goes on with it', true, 1],
  ['empties it', false, 0],
])('asks once whose cart it is, and somebody %s', async (_way, goesOn, lineCount) => {
  // The order of calls below matters: the lines are picked while Marta is signed in, which makes
  // the cart hers once Luis takes over.
  const signIn = (id: string, firstName: string) =>
    useCurrentUserStore.getState().setUser({ id, firstName, lastName: 'Rojas' } as User, {});
  const take = () => takeCartToTable(table, undefined, () => true);
  signIn('marta', 'Marta');
  cart().setCustomer('c1', 'Ana');
  pick();
  signIn('luis', 'Luis');
  // Null comes first, so the first attempt is given up, and the second gets the real answer.
  jest.mocked(askEitherOr).mockReset().mockResolvedValueOnce(null).mockResolvedValueOnce(goesOn);
  expect(await take()).toBe(false);
  // `[{}]` matches exactly one line with whatever content, so the coffee is still there and no
  // table was set.
  expect(cart()).toMatchObject({ items: [{}], place: { tableId: null } });
  expect(askEitherOr).toHaveBeenCalledWith(
    expect.objectContaining({
      title: 'El carrito es de Marta Rojas',
      message: 'Ana\n1 × Café\nTotal $1.800\n\nSi seguís con él, pasa a la mesa 5.',
    }),
  );
  expect(await take()).toBe(true);
  expect(await take()).toBe(true);
  // Three attempts, two questions: once Luis has answered, the cart is settled and the third
  // attempt goes straight through.
  expect(askEitherOr).toHaveBeenCalledTimes(2);
  expect(cart()).toMatchObject({ place: { tableId: 't5' } });
  expect(cart().items).toHaveLength(lineCount);
});
