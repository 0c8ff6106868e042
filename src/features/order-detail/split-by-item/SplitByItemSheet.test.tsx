/*
 * Runs the sheet for dividing an order against the demo service, with lost answers, colleagues on
 * other devices and payments that arrive late. Each test starts a new shift and takes an open
 * order from its state; `divide` or the screen splits it, `charge` pays a part, and `statuses` and
 * `payments` read what the service ended up with. What counts is that no part is paid twice and
 * that the rest can still be settled.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor, within } from '@testing-library/react-native';
import { totalsOf } from '#demo/flows/pricing';
import { PLAIN_PAYMENT } from '#demo/records/plainPayment';
import type { Order } from '#demo/records/sales';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useOrder } from '@/domain/orders/orderQueries';
import { SplitByItemSheet } from '../SplitByItemSheet';
// The sheets load these on demand, which may take longer than a test waits.
import '../../checkout/charge-order/ChargeOrderSteps';
import './SplitByItem';

// The test environment has no sound, so there is no player to create.
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

/**
 * Started anew before each test and ended after it, so switches, settings and payments don't leak
 * from one to the next.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Collected instead of shown. `push` returns the new length, which serves as the toast's id.
 */
let toasts: AddToastOptions[];
/** A steak, a hake and two glasses of wine: three lines, of which nobody has paid any. */
let order: Order;
const onGoToCharge = jest.fn();

beforeEach(async () => {
  jest.clearAllMocks();
  shift = await startTestShift();
  toasts = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  // This is the service's own object and not a copy: tests see the payments arrive in
  // `order.payments`, and change its status by assignment.
  const open = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PREPARING');
  if (!open) throw new Error('Nobody has an open account.');
  order = open;
});
afterEach(() => shift.end());

/**
 * Reads the order through its query, as a screen would, so the sheet gets a new one whenever the
 * cache is refreshed. A fixed `order` prop would hide what colleagues change.
 */
function OpenOrder() {
  const { data } = useOrder(order.id);
  if (!data) return null;
  return (
    <SplitByItemSheet
      order={data}
      onClose={() => {}}
      onChanged={() => {}}
      onGoToCharge={onGoToCharge}
    />
  );
}

const show = () =>
  render(
    <PhoneFrame>
      <OpenOrder />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

const button = (name: string | RegExp) => screen.findByRole('button', { name });
const press = async (name: string | RegExp) => fireEvent.press(await button(name));
/**
 * With 'answer' the service does the work and its reply is lost; with 'request' it never hears of
 * it. `times` is for how many requests this holds, which matters where the app tries again.
 */
const lose = (path: string, lost: 'answer' | 'request', times = 1) =>
  shift.demo.switches.add({ method: 'POST', path, lose: lost, times });

/** As a colleague does it, on another device. */
const colleague = (path: string, json?: object) => apiClient.post(path, { json });
/**
 * One line for each person, so Persona 1 owes the first line's total, Persona 2 the second's and
 * so on. `paid` relies on that.
 */
const divide = () =>
  colleague(`pos-orders/${order.id}/splits`, {
    splits: order.items.map(({ id }, index) => ({ label: `Persona ${index + 1}`, itemIds: [id] })),
  });

/** What was paid before is read first. */
async function pressCharge() {
  // A press on a disabled button would do nothing, and the test would fail much later for no
  // visible reason.
  await waitFor(() => expect(screen.getByRole('button', { name: /^Cobrar · / })).toBeEnabled());
  await press(/^Cobrar · /);
}

/**
 * The `$` in the pattern tells a part's button in the list, "Cobrar $…", from the one that
 * confirms inside the charge sheet, "Cobrar · …".
 */
async function charge(person: string) {
  await press(new RegExp(`^Cobrar \\$.*${person}$`));
  fireEvent.press(await screen.findByRole('radio', { name: /^Débito/ }));
  await pressCharge();
}

/** What the service has: each part with its status, and each payment that arrived. */
const splits = () => [...shift.demo.state.orderSplits.values()];
const statuses = () => splits().map(({ status }) => status);
const payments = () => order.payments.map(({ amount, status }) => `${amount} ${status}`);
/**
 * The payments expected for the lines at these indexes, written as `payments` writes them.
 * Comparing the two lists also finds a payment made twice.
 */
const paid = (...indexes: number[]) =>
  indexes.map((index) => `${order.items[index]?.lineTotal} COMPLETED`);

it('divides once, however often it is pressed and though the answer is lost', async () => {
  show();
  await press(/^1× Lomo/);
  fireEvent.press(screen.getByRole('radio', { name: /^Persona 2/ }));
  await press(/^1× Merluza/);
  // Two of the three lines have a person so far; the division can be confirmed once the wine has
  // one, too.
  expect(await button(/^Confirmar división/)).toBeDisabled();
  await press(/^2× Copa/);
  lose('pos-orders/*/splits', 'answer');
  const confirm = await button('Confirmar división · 2 personas');
  // The second press comes before anything has been rendered again or answered. Even so there must
  // be one division, of 1 and 2 lines, and a single toast.
  fireEvent.press(confirm);
  fireEvent.press(confirm);

  await button(/^Cobrar \$.*Persona 1$/);
  expect(splits().map(({ itemIds }) => itemIds.length)).toEqual([1, 2]);
  const sum = splits().reduce((total, split) => total + Number(split.total), 0);
  expect(sum).toBe(Number(totalsOf(order).total));
  await waitFor(() => expect(toasts.map(({ title }) => title)).toEqual(['Cuenta dividida']));
});

// The surcharge is put on twice by a colleague: before the sheet opens, and again while the parts
// are being drawn. It has to be gone both times, or the parts would add up to more than the
// order's plain total.
it('shares out no surcharge of a card that was not used after all', async () => {
  const before = totalsOf(order).total;
  const json = { paymentMethodId: paymentMethodId('Crédito') };
  const addSurcharge = () => colleague(`pos-orders/${order.id}/payment-surcharge`, json);
  await addSurcharge();
  show();
  await press(/^1× Lomo/);
  expect(totalsOf(order).total).toBe(before);

  await addSurcharge();
  fireEvent.press(screen.getByRole('radio', { name: /^Persona 2/ }));
  await press(/^1× Merluza/);
  await press(/^2× Copa/);
  await press('Confirmar división · 2 personas');
  await button(/^Cobrar \$.*Persona 1$/);
  expect(totalsOf(order).total).toBe(before);
  expect(splits().reduce((sum, { total }) => sum + Number(total), 0)).toBe(Number(before));
});

// Two people are drawn here while a colleague has already divided the order among three.
// Confirming must adopt those three and add none. The service returns its lists shuffled, so the
// order on screen has to come from the labels.
it('shows the parts of a colleague who was faster, in the order of their names', async () => {
  shift.demo.settings.shufflesLists = true;
  show();
  await press(/^1× Lomo/);
  fireEvent.press(screen.getByRole('radio', { name: /^Persona 2/ }));
  await press(/^1× Merluza/);
  await press(/^2× Copa/);
  await divide();
  await press(/^Confirmar división/);
  await button(/^Cobrar \$.*Persona 3$/);
  const people = screen.getAllByRole('button', { name: /^Cobrar \$/ });
  // The accessible name may sit in either prop, depending on the component that renders the
  // button.
  expect(people.map(({ props }) => props['aria-label'] ?? props.accessibilityLabel)).toEqual([
    expect.stringMatching(/Persona 1$/),
    expect.stringMatching(/Persona 2$/),
    expect.stringMatching(/Persona 3$/),
  ]);
  expect(splits()).toHaveLength(3);
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'La orden ya está dividida' }]));
});

it('charges each part once while answers get lost, then what a colleague has added', async () => {
  await divide();
  show();
  // The part is marked as paid, but the app doesn't hear of it. It has to find that out by itself,
  // without a toast that would make people charge again.
  lose('pos-order-splits/*/mark-paid', 'answer');
  await charge('Persona 1');
  await waitFor(() => expect(statuses()).toEqual(['PAID', 'PENDING', 'PENDING']));
  expect(toasts).toEqual([]);

  // The payment is in, but nothing tells the service whose it was.
  lose('pos-order-splits/*/mark-paid', 'request', 9);
  // Now the request itself is lost, and nine times, so trying again doesn't help either. The
  // payment exists while its part stays pending: the part must not offer to charge, and the
  // division can't be undone.
  await charge('Persona 2');
  await screen.findByText('Esta parte ya se cobró');
  expect(await button('Deshacer división')).toBeDisabled();
  expect(screen.queryByRole('button', { name: /^Cobrar \$.*Persona 2$/ })).toBeNull();
  shift.demo.switches.clear();
  await press('Confirmar que ya se cobró');
  await waitFor(() => expect(statuses()).toEqual(['PAID', 'PAID', 'PENDING']));

  // Added after the division, so it belongs to no part. Once the three parts are paid, its 2.990
  // are what is left to collect as balance.
  const dessert = { productId: productId('Leche asada'), quantity: 1, unitPrice: '2990.00' };
  await colleague(`pos-orders/${order.id}/modify`, { addItems: [dessert] });
  await charge('Persona 3');
  await press('Cobrar el saldo');
  expect(onGoToCharge).toHaveBeenCalledTimes(1);
  expect(statuses()).toEqual(['PAID', 'PAID', 'PAID']);
  expect(payments()).toEqual(paid(0, 1, 2));
  expect(screen.getByLabelText('Falta $2.990')).toBeVisible();
});

/** As a colleague takes it, who has not said yet whose part it was. */
const receive = (amount: string) =>
  order.payments.push({
    ...PLAIN_PAYMENT,
    id: 'a',
    posOrderId: order.id,
    sessionId: order.sessionId,
    offlineId: null,
    paymentMethodId: '',
    amount,
    status: 'COMPLETED',
    createdAt: order.createdAt,
  });

// The amount alone can't tell whose payment it was, so both parts ask. One payment may close one
// part, whoever answers and however fast.
describe('two people owe the same, and one of them has paid', () => {
  let first: ReturnType<typeof splits>[number];
  const claimOf = (person: string) =>
    within(screen.getByLabelText(person)).getByRole('button', { name: 'Fue ésta la que cobré' });

  beforeEach(async () => {
    await divide();
    const [one, other] = splits();
    if (!one || !other) throw new Error('It was not divided.');
    first = one;
    // Written straight into the service's state: the lines differ in price, and two equal parts
    // are needed.
    first.total = other.total;
    receive(first.total);
    show();
    await within(await screen.findByLabelText('Persona 2')).findByRole('button', { name: /^Fue/ });
  });

  it('the payment closes no other part after a colleague has closed the right one', async () => {
    // Found while both parts still ask, and pressed after the colleague has answered. It stands
    // for a screen that is behind the service.
    const claim = claimOf('Persona 2');
    await colleague(`pos-order-splits/${first.id}/mark-paid`);
    fireEvent.press(claim);
    const person = within(screen.getByLabelText('Persona 2'));
    await person.findByRole('button', { name: /^Cobrar/ });
    expect(statuses()).toEqual(['PAID', 'PENDING', 'PENDING']);
    expect(toasts).toMatchObject([{ title: /no tiene un cobro por confirmar/ }]);
  });

  it('two quick taps close one part', async () => {
    // Both buttons are looked up before the first press, since that one may take the other away.
    const claims = [claimOf('Persona 1'), claimOf('Persona 2')];
    for (const claim of claims) fireEvent.press(claim);
    await within(screen.getByLabelText('Persona 2')).findByRole('button', { name: /^Cobrar/ });
    expect(statuses()).toEqual(['PAID', 'PENDING', 'PENDING']);
  });
});

// The money arrives between the question and its confirmation, when the screen has already allowed
// undoing. So the payments must be checked again on confirming, and the parts stay as they were.
it('a division is kept when money came in while somebody was asked about undoing it', async () => {
  await divide();
  show();
  await press('Deshacer división');
  receive(order.items[0]?.lineTotal ?? '');
  await press('Deshacer');
  await screen.findByText('Esta parte ya se cobró');
  expect(statuses()).toEqual(['PENDING', 'PENDING', 'PENDING']);
  expect(toasts).toMatchObject([{ title: /^Hay pagos registrados o pendientes de confirmar/ }]);
});

// The parts were made before the discount and keep their totals, so together they exceed the order
// by 1000. The first two pay in full; the third is cancelled and its rest, the line's total less
// 1000, is collected as balance. The lost answer to the cancelling must not show as a failure.
it('after a discount, the last one pays what is left', async () => {
  await divide();
  const discount = { type: 'DISCOUNT', mode: 'FIXED', value: 1000 };
  await colleague(`pos-orders/${order.id}/adjustments`, discount);
  show();
  await screen.findByText('Las partes ya no suman la cuenta');
  await charge('Persona 1');
  await charge('Persona 2');
  lose('pos-order-splits/*/cancel', 'answer');
  await press('Pasar al saldo');
  await press('Cobrar el saldo');
  expect(onGoToCharge).toHaveBeenCalledTimes(1);
  expect(statuses()).toEqual(['PAID', 'PAID', 'CANCELLED']);
  expect(toasts).toEqual([]);
  const left = Number(order.items[2]?.lineTotal) - 1000;
  expect(screen.getByLabelText(`Falta ${formatCLP(left)}`)).toBeVisible();
});

it('whoever charges a part while a colleague does hears at once what to give back', async () => {
  await divide();
  const [part] = splits();
  if (!part) throw new Error('It was not divided.');
  show();
  shift.demo.switches.add({
    path: 'pos-orders/*/payments/*/complete',
    // Runs as the request to complete arrives, when the own payment has been begun already. Checks
    // made before charging can't see the colleague's payment any more, so both get through and one
    // has to go back.
    when() {
      payAsColleague(order, 'Efectivo', Number(part.total));
      part.status = 'PAID';
      return true;
    },
  });
  await charge('Persona 1');
  const told = `#${order.orderNumber}: se pagaron ${formatCLP(part.total)} de más`;
  await waitFor(() => expect(toasts).toMatchObject([{ title: told }]));
  // The own payment comes first in the list because it was begun before the colleague's.
  const [own] = order.payments;
  const refund = { amount: Number(part.total), reason: 'Pagaron dos veces' };
  await colleague(`pos-orders/${order.id}/payments/${own?.id}/refund`, refund);
  screen.unmount();
  show();
  // Nobody else eats for that money.
  await charge('Persona 2');
  await charge('Persona 3');
  await waitFor(() => expect(statuses()).toEqual(['PAID', 'PAID', 'PAID']));
});

it.each([
  ['PAID', /ya figura pagada/],
  // The colleague's device has yet to say whose money it was.
  ['PENDING', /^Hay un pago sin atribuir/],
] as const)(
  'nobody pays a part that a colleague has charged a moment before, while it is %s',
  async (status, told) => {
    // Here the colleague's payment comes in as the own one is about to be created, one step
    // earlier than in the test above. This is still early enough to refuse it, so a single
    // completed payment may remain.
    await divide();
    const [part] = splits();
    if (!part) throw new Error('It was not divided.');
    show();
    shift.demo.switches.add({
      method: 'POST',
      path: 'pos-orders/*/payments',
      when() {
        payAsColleague(order, 'Efectivo', Number(part.total));
        part.status = status;
        return true;
      },
    });
    await charge('Persona 1');
    await screen.findByText(told);
    expect(payments().filter((payment) => payment.endsWith('COMPLETED'))).toEqual(paid(0));
  },
);

it('whoever has a part in front of them reads that a colleague has charged it, and not that others pay theirs', async () => {
  await divide();
  const [part, other] = splits();
  if (!part || !other) throw new Error('It was not divided.');
  show();
  await press(/^Cobrar \$.*Persona 1$/);
  await screen.findByText(/· a cobrar$/);
  // The check at the top of the second round is the one that matters: by then the other person's
  // part is paid, and the notice must still be absent. It may appear only after the second
  // payment, which is for the part on screen.
  for (const one of [other, part]) {
    expect(screen.queryByText(/ya figura pagada/)).toBeNull();
    payAsColleague(order, 'Efectivo', Number(one.total));
    await colleague(`pos-order-splits/${one.id}/mark-paid`);
    await queryClient.invalidateQueries({ queryKey: orderKeys.detail(order.id) });
  }
  await screen.findByText(/^Esta parte ya figura pagada: no recibas otro pago/);
});

// The card can't cover the whole part, and a part is paid with one tender here. It is therefore
// cancelled and left to the balance, without any payment from the card.
it('a part that a gift card is too small for is left to the end, for several tenders', async () => {
  await divide();
  show();
  await charge('Persona 1');
  await charge('Persona 2');
  await press(/^Cobrar \$.*Persona 3$/);
  fireEvent.press(await screen.findByRole('radio', { name: /^Gift card/ }));
  const code = await screen.findByLabelText('Código de la gift card');
  fireEvent.changeText(code, SAMPLE_CARDS.small);
  await pressCharge();
  await press('Pasar al saldo');
  await press('Cobrar el saldo');
  expect(onGoToCharge).toHaveBeenCalledTimes(1);
  expect(statuses()).toEqual(['PAID', 'PAID', 'CANCELLED']);
  expect(payments()).toEqual(paid(0, 1));
});

// The debit payment is begun but refused on completing, and Persona 3 then pays by transfer. With
// `begunPaymentsCount` the abandoned one still takes up room in the order, so Persona 1 can pay
// and Persona 2 can't. That part has to go to the balance.
it('so is one that a payment which was begun for another leaves no room for', async () => {
  shift.demo.settings.begunPaymentsCount = true;
  await divide();
  show();
  const path = 'pos-orders/*/payments/*/complete';
  shift.demo.switches.add({ method: 'POST', path, answer: { status: 422 } });
  await charge('Persona 3');
  await screen.findByText(/Solicitud rechazada/);
  await press('Cambiar el medio de pago, hoy Débito');
  fireEvent.press(await screen.findByRole('radio', { name: /^Transferencia/ }));
  await pressCharge();
  await charge('Persona 1');
  await charge('Persona 2');
  await screen.findByText(/: tocá "Pasar al saldo", y al final/);
  await press('Pasar al saldo');
  await press('Cobrar el saldo');
  expect(onGoToCharge).toHaveBeenCalledTimes(1);
  expect(statuses()).toEqual(['PAID', 'CANCELLED', 'PAID']);
});

describe('a gift card whose guest pays in another way after all', () => {
  beforeEach(() => {
    Object.assign(shift.demo.settings, { giftCardsPayAtOnce: false, begunPaymentsCount: true });
  });

  // Persona 3 tries the gift card, meets `failure`, and pays by debit instead. It returns once
  // that part is paid, with whatever the card has left behind still in the order.
  async function payByCard(code: string, failure: RegExp) {
    await divide();
    show();
    await press(/^Cobrar \$.*Persona 3$/);
    fireEvent.press(await screen.findByRole('radio', { name: /^Gift card/ }));
    fireEvent.changeText(await screen.findByLabelText('Código de la gift card'), code);
    await pressCharge();
    await screen.findByText(failure);
    await press('Cambiar el medio de pago, hoy Gift card');
    fireEvent.press(await screen.findByRole('radio', { name: /^Débito/ }));
    await pressCharge();
    await waitFor(() => expect(statuses()).toEqual(['PENDING', 'PENDING', 'PAID']));
  }

  it('has its money back once that arrives late, and the others pay theirs', async () => {
    let arrive = () => {};
    const arrives = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    // Holds back the card's payment until `arrive` is called. The debit one gets through in the
    // meantime, so the late payment is the second in `order.payments`.
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/payments', arrives });
    await payByCard(SAMPLE_CARDS.full, /^No se sabe si el cobro entró/);
    arrive();
    await waitFor(() => expect(order.payments).toHaveLength(2));
    // The card's money now takes the room that the others need, so this charge is refused with a
    // hint to refund. After the refund the same sheet can go on, which is why `pressCharge` is
    // enough.
    await charge('Persona 1');
    await screen.findByText(/que no alcanza para ninguna parte\. .* "Reembolsar" en la orden/);

    const [, late] = order.payments;
    const json = { amount: Number(late?.amount), reason: 'Pagó dos veces' };
    await colleague(`pos-orders/${order.id}/payments/${late?.id}/refund`, json);
    await pressCharge();
    await charge('Persona 2');
    await waitFor(() => expect(statuses()).toEqual(['PAID', 'PAID', 'PAID']));
  });

  it('leaves the last one a way to pay where it was too small, and nobody else has to pay again', async () => {
    // Otherwise nothing is begun with such a card.
    shift.demo.switches.add({ path: 'gift-cards/*', answer: { status: 403 } });
    // With the lookup of cards refused, the app learns the 2.300 on the card only when the payment
    // fails, after it was begun. What was begun still counts, so Persona 2 ends up without room
    // and is told to settle by a discount and a new sale.
    await payByCard(SAMPLE_CARDS.small, /Le quedan \$2\.300/);
    await charge('Persona 1');
    await charge('Persona 2');
    await screen.findByText(
      /Descontá en la orden lo que falta pagar, y cobralo en una venta nueva/,
    );
    expect(statuses()).toEqual(['PAID', 'PENDING', 'PAID']);
  });
});

it('a closed order charges nobody', async () => {
  await divide();
  order.status = 'CANCELLED';
  show();
  // Waits for the parts to be on screen first. While they load there are no buttons either, and
  // the check below would pass without proving anything.
  await screen.findByLabelText('Persona 3');
  expect(screen.queryAllByRole('button', { name: /^Cobrar/ }).length).toBe(0);
});
