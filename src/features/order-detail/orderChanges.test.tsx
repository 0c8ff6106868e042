/*
 * Drives the sheets and actions of an order against the demo service: refunds, line discounts,
 * voiding, cancelling, moving to another table and renaming. start signs somebody in and picks the
 * order; a test then presses its way through and checks the toasts, the callbacks and the
 * service's own records. Many tests have the demo's switches drop, delay or refuse chosen
 * requests, and what was done once must not be done again by a repeat. order is the live record of
 * the service, so it shows changes without being read again.
 */
import { stumbleAfter } from '#tests/stumbleAfter';
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { newId } from '#demo/engine/ids';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { orderView } from '#demo/flows/orderBook';
import { balanceOf } from '#demo/flows/pricing';
import type { Order } from '#demo/records/sales';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { put } from '#demo/state';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { finishLook } from '@/core/writes/lookLater';
import { stillToCook } from '@/domain/orders/dishesLeft';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { lookForOwedCards } from '@/domain/sales/checkout/payment/settleGiftCard';
import { noteTaken } from '@/domain/sales/payments/takenJustNow';
import { readHowPaid } from '@/printing/documents/readHowPaid';
import { removeLayer, showLayer } from '@/ui/overlay/layers';
import { CancelOrderSheet } from './changes/CancelOrderSheet';
import { MoveTableSheet } from './changes/MoveTableSheet';
import { RenameOrderSheet } from './changes/RenameOrderSheet';
import { LineDiscountSheet } from './LineDiscountSheet';
import { OrderDetailActions } from './OrderDetailActions';
import { RefundSheet } from './RefundSheet';
import { OrderFinancialSummary } from './screen/OrderFinancialSummary';
import { OrderLines } from './screen/OrderLines';
import { VoidOrderSheet } from './VoidOrderSheet';
// The sheets load these on demand, which may take longer than a test waits.
import './line-discount/LineDiscountForm';
import './refund/RefundForm';
import { readOwedAgain } from './refund/findOwedAgain';
import { noteLastRefund, useLastRefunds } from './refund/lastRefunds';
import { noteRefundDiscount } from './refund/refundDiscounts';
import './void/VoidOrderForm';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

/**
 * start fills these three, and the helpers below read them when they are called, so a test has to
 * begin with start.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
let order: Order;
const onDone = jest.fn();
const onClose = jest.fn();

/** The lunch of a table that has not paid yet: two corn pies and two juices. */
async function start(email: string) {
  // The account decides the path: at a refund the caja account has to fetch a manager's PIN, while
  // the duena account goes straight through.
  shift = await startTestShift(email);
  toasts = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  // Two pies at 9.900 and two juices at 3.200 make 26.200, the sum behind most amounts below.
  const pending = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PENDING');
  if (!pending) throw new Error('Nobody is eating.');
  order = pending;
}
// Clearing forgets the calls but keeps implementations, so console.error stays silent for the next
// test. The promise is returned for Jest to wait until the shift has ended.
afterEach(() => {
  jest.clearAllMocks();
  return shift.end();
});

const show = (sheet: ReactElement) =>
  render(<PhoneFrame>{sheet}</PhoneFrame>, { wrapper: shift.wrapper });

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/** Both taps arrive before the screen has answered the first. */
const pressTwice = (name: string) =>
  act(() => {
    press(name);
    press(name);
  });
const write = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
const titles = () => toasts.map(({ title }) => title);

/**
 * Waits for the panel, then types without waiting. Tests that add a switch right before this call
 * hit what is sent after the approval.
 */
async function approve() {
  fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
  for (const digit of '8642') press(digit);
  press('Autorizar');
}

/**
 * A payment takes two requests, one to begin it and one to complete it. The path is built from
 * order at the moment of the call, so a test may put another order there first.
 */
async function pay(method: string, amount: number, giftCardCode?: string, tip?: number) {
  const path = `pos-orders/${order.id}/payments`;
  const json = {
    paymentMethodId: paymentMethodId(method),
    amount,
    giftCardCode,
    tip,
    offlineId: newId(),
  };
  const { id } = await apiClient.post(path, { json }).json<{ id: string }>();
  await apiClient.post(`${path}/${id}/complete`).json();
}

/** The request that a manager has approved is done, and nobody hears of it. */
const loseApproved = (path: string) =>
  shift.demo.switches.add({
    path,
    lose: 'answer',
    // The first request, which has no token yet, still gets its refusal; without that the PIN
    // panel would not open.
    when: ({ headers }) => 'x-approval-token' in headers,
  });

const stumble = (path: string, { isApproved = false } = {}) =>
  stumbleAfter(shift.demo.switches, {
    path,
    // For an approved request the trouble must not begin before the token is sent, or the panel
    // that asks for it would not come up.
    begins: ({ headers }) => !isApproved || 'x-approval-token' in headers,
  });

const refunds = () => [...shift.demo.state.refunds.values()];

describe('a refund', () => {
  const showRefund = () =>
    show(<RefundSheet orderId={order.id} onRefunded={onDone} onClose={onClose} />);
  // One pair for each payment, in the order in which they were made, such as PARTIALLY_REFUNDED
  // with "8910.00".
  const payments = () =>
    order.payments.map(({ status, refundedAmount }) => [status, refundedAmount]);

  // A 404 for the payments must read as a failure and not as an order that nobody paid. The switch
  // is used up by one request, so the retry finds the 5.000 and offers them as the maximum.
  it('is no matter of an order without payments because they could not be read', async () => {
    await start('caja@boldo.test');
    await pay('Efectivo', 5000);
    shift.demo.switches.add({ path: 'pos-orders/*/payments', answer: { status: 404 } });
    showRefund();
    await screen.findByText('No se pudieron leer los pagos de esta orden.');
    press('Reintentar');
    expect(await screen.findByLabelText('Monto (máx. $5.000)')).toBeVisible();
  });

  // Ten percent off the pies leaves 17.820 for two, so one is worth 8.910. The order comes to
  // 24.220, of which 23.820 are paid in two parts; the 400 that remain are paid after the refund.
  it('gives one dish back to the card that was tapped last, once, though its answer is lost', async () => {
    await start('caja@boldo.test');
    await apiClient
      .post(`pos-orders/${order.id}/adjustments`, {
        json: { type: 'DISCOUNT', mode: 'PERCENT', value: 10, orderItemId: order.items[0]?.id },
      })
      .json();
    await pay('Efectivo', 5000.21);
    await pay('Débito', 18819.79);
    showRefund();
    // The first tap is overruled by the second, and the whole refund has to follow the last one.
    fireEvent.press(await screen.findByRole('radio', { name: /^Efectivo/ }));
    fireEvent.press(screen.getByRole('radio', { name: 'Débito, $18.820 disponible' }));
    const pie = within(screen.getByLabelText('Pastel de choclo'));
    fireEvent.press(pie.getByRole('button', { name: 'Más' }));
    // The spaces around the reason are there to be trimmed, as the record below shows.
    write('Motivo (obligatorio)', ' Llegó frío ');
    press('Procesar reembolso');
    // Added only now, so that it catches the approved request. The refund is made and its answer
    // dropped; the sheet still has to end with one toast and one record.
    loseApproved('pos-orders/*/payments/*/refund');
    await approve();

    await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
    expect(onDone).toHaveBeenCalledTimes(1);
    expect(toasts).toMatchObject([
      { title: 'Reembolso procesado', description: expect.stringMatching(/avisá a la cocina/) },
    ]);
    expect(refunds()).toEqual([
      expect.objectContaining({
        amount: '8910.00',
        paymentMethodId: paymentMethodId('Débito'),
        reason: 'Llegó frío',
        items: [{ posOrderItemId: order.items[0]?.id, quantity: 1 }],
      }),
    ]);
    // The cash payment stays untouched, since the pie goes back on the payment chosen last.
    expect(payments()).toEqual([
      ['COMPLETED', '0.00'],
      ['PARTIALLY_REFUNDED', '8910.00'],
    ]);
    // Nobody cooks it, though the service goes on listing it.
    expect(order.items[0]?.quantity).toBe(2);
    expect(stillToCook(orderView(order)).items[0]?.quantity).toBe(1);
    // Settles the 400 that were open, so that the summary can call the order paid and still
    // mention what went back.
    await pay('Efectivo', 400);
    const sale = await fetchOrderById(order.id);
    screen.unmount();
    show(
      <>
        <OrderLines order={sale} />
        <OrderFinancialSummary order={sale} />
      </>,
    );
    expect(screen.getByText('Devueltos: 1 de 2')).toBeVisible();
    expect(await screen.findByText('Pagada · se devolvieron')).toBeVisible();
  });

  describe('of an order that is still open, and owes that again', () => {
    // Brings an order that is paid in full to the point where one pie of 9.900 goes back. before
    // runs last, just ahead of the press, so its switches touch neither the payment nor the
    // opening of the sheet.
    async function giveBackPie(email: string, before = () => {}) {
      await start(email);
      shift.demo.settings.refundsAreOwedAgain = true;
      // The kitchen has it.
      shift.setBranch({ posOrderCompletionMode: 'MANUAL' });
      // The whole balance is paid, so whatever is owed later comes from the refund or from dishes
      // added since.
      await pay('Efectivo', balanceOf(order).toNumber());
      showRefund();
      const pie = within(await screen.findByLabelText('Pastel de choclo'));
      fireEvent.press(pie.getByRole('button', { name: 'Más' }));
      write('Motivo (obligatorio)', 'Llegó frío');
      before();
      press('Procesar reembolso');
    }

    // Two approvals are needed, one for the refund and one for the discount: 9.900 is about 38% of
    // the order, far over the threshold of 10 that is set here.
    it('takes it off where the guest pays it no more, once, with a PIN', async () => {
      await giveBackPie('caja@boldo.test');
      shift.setBranch({ requireManagerForLargeDiscount: true, largeDiscountPercentThreshold: 10 });
      await approve();
      expect(await screen.findByText('¿El cliente todavía paga $9.900?')).toBeVisible();
      // Both presses fall into one moment, and yet a single discount may be the result.
      pressTwice('No, descontar $9.900');
      // The discount is made but its answer is lost, so the sheet has to close without taking the
      // 9.900 off a second time.
      loseApproved('pos-orders/*/adjustments');
      await approve();
      await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
      expect(order.adjustments).toMatchObject([{ value: '9900', reason: 'Reembolso' }]);
      // The refund made the order owe 9.900, and the discount takes them off again. With nothing
      // left to pay, the sale can be completed.
      expect(balanceOf(order).toNumber()).toBe(0);
      screen.unmount();
      show(<OrderDetailActions order={await fetchOrderById(order.id)} onChanged={onDone} />);
      expect(await screen.findByRole('button', { name: 'Completar venta' })).toBeVisible();
      // The other one has cost as much.
      screen.unmount();
      showRefund();
      const other = within(await screen.findByLabelText('Pastel de choclo'));
      fireEvent.press(other.getByRole('button', { name: 'Más' }));
      // The discount that stands for the first pie must not make the second one cheaper: it is
      // still worth 9.900, not a share of the reduced order.
      expect(screen.getByLabelText('Monto (máx. $9.900)').props.value).toBe('9.900');
      // The hint concerns a discount that may stand for an earlier refund. It stays away as long
      // as this device knows that it does; taking the 9.900 out of that note again brings it up.
      const mayBeRefund = () => screen.queryByText(/Si fue por un reembolso anterior, corregí/);
      expect(mayBeRefund()).toBeNull();
      // Another device knows of the discount only.
      act(() => noteRefundDiscount(order.id, -9900));
      expect(mayBeRefund()).toBeVisible();
    });

    // The pie was paid on the web before the order came to the till. An espresso of 1.990 is added
    // and paid in cash, so those 1.990 are all that can be given back here.
    it('asks also where the rest was paid on the web, and keeps the order open', async () => {
      await start('duena@boldo.test');
      Object.assign(shift.demo.settings, {
        refundsAreOwedAgain: true,
        salesTellWebPayments: false,
      });
      const items = [{ product: 'Pastel de choclo' }];
      const online = placeOnlineOrder(shift.demo, { items, paymentStatus: 'PAID' });
      const { id } = await apiClient.post(`online-orders/${online.id}/convert`).json<PosOrder>();
      // From here on pay, the sheet and the checks all work on the converted order in place of the
      // one that start picked.
      order = found(shift.demo.state.orders.get(id), 'the sale');
      const espresso = { productId: productId('Espresso'), quantity: 1, unitPrice: '1990' };
      await apiClient.post(`pos-orders/${id}/modify`, { json: { addItems: [espresso] } });
      await pay('Efectivo', 1990);
      showRefund();
      await screen.findByLabelText('Monto (máx. $1.990)');
      write('Motivo (obligatorio)', 'No quiere el café');
      press('Procesar reembolso');
      expect(await screen.findByText('¿El cliente todavía paga $1.990?')).toBeVisible();
      // Giving back a part does not end the order, though no payment of the till is left on it.
      expect(order.status).toBe('PREPARING');
    });

    // A juice of 3.200 arrives while a pie goes back. The question has to name the 9.900 that were
    // refunded and not the 13.100 that are owed in all. Where the service does not ask for refunds
    // again, only the 3.200 stay open and there is no question.
    it.each([
      ['while the money goes back', 1, true],
      ['before the second try, as the first was refused', 2, true],
      ['at a service that asks for no refund again', 1, false],
    ])('offers nothing as a discount that a waiter adds %s', async (_when, tries, isOwedAgain) => {
      const path = 'pos-orders/*/payments/*/refund';
      const juice = { productId: productId('Jugo natural'), quantity: 1, unitPrice: '3200' };
      await giveBackPie('duena@boldo.test', () => {
        shift.demo.settings.refundsAreOwedAgain = isOwedAgain;
        if (tries > 1) shift.demo.switches.add({ path, answer: { status: 409 } });
        // Serves as the condition of a switch for its side effect alone: the round is added when
        // the refund request comes in. As it returns false, the request itself goes through
        // untouched.
        const addRound = () => {
          const [item] = order.items;
          if (item) order.items.push({ ...item, ...juice, id: newId(), lineTotal: '3200.00' });
          return false;
        };
        shift.demo.switches.add({ path, when: addRound });
      });
      if (tries > 1) {
        // The toast of the refused try has to be there before the button is pressed again.
        await waitFor(() => expect(toasts).toHaveLength(1));
        press('Procesar reembolso');
      }
      if (isOwedAgain) {
        // The found text is truthy, so the expression yields the name of the button: the press
        // waits for the question with the right amount.
        press(
          (await screen.findByText('¿El cliente todavía paga $9.900?')) && 'Sí, falta cobrarlos',
        );
      }
      await waitFor(() => expect(titles().at(-1)).toBe('Reembolso procesado'));
      expect(balanceOf(order).toNumber()).toBe(isOwedAgain ? 13_100 : 3200);
    });

    it('is told soon where nobody can read that, and asks on the order', async () => {
      // As soon as the refund is recorded, every read falls silent. The sheet cannot learn whether
      // the order owes the money again, so it has to stop waiting and tell of the refund.
      const when = () => refunds().length > 0;
      await giveBackPie('duena@boldo.test', () =>
        shift.demo.switches.add({ method: 'GET', path: '**', times: 999, lose: 'silence', when }),
      );
      // Longer than the usual wait, since the sheet first has to give up on reads that get no
      // answer.
      await waitFor(() => expect(titles()).toEqual(['Reembolso procesado']), { timeout: 10_000 });
      shift.demo.switches.clear();
      screen.unmount();
      // The question is not lost with the sheet: the order asks it once it can be read.
      show(<OrderDetailActions order={await fetchOrderById(order.id)} onChanged={onDone} />);
      await screen.findByText('¿El cliente todavía paga los $9.900 que se le devolvieron?');
    });

    it('takes off no more than is owed by the time somebody says so', async () => {
      await giveBackPie('duena@boldo.test');
      await screen.findByRole('button', { name: 'No, descontar $9.900' });
      // The colleague takes 4.000 of the 9.900, which leaves 5.900. The button still says 9.900,
      // so the press must take nothing off and offer the smaller sum.
      payAsColleague(order, 'Débito', 4000);
      press('No, descontar $9.900');
      await screen.findByRole('button', { name: 'No, descontar $5.900' });
      expect(titles()).toEqual(['La orden ya no debe esos $9.900']);
      // Now nothing is owed, so the next press closes the sheet without a discount.
      payAsColleague(order, 'Débito', 5900);
      press('No, descontar $5.900');
      await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
      expect(order.adjustments).toEqual([]);
    });

    // This answer has nothing to send: the sheet closes right at the press, and the 9.900 stay on
    // the balance to be charged.
    it('leaves it to be charged where they pay in another way', async () => {
      await giveBackPie('duena@boldo.test');
      fireEvent.press(await screen.findByRole('button', { name: 'Sí, falta cobrarlos' }));
      expect(onClose).toHaveBeenCalledTimes(1);
      expect(balanceOf(order).toNumber()).toBe(9900);
    });

    // The refund is made while each answer to it is lost. The next press must learn of that one
    // and not make another, which the single record shows. With the choice unchanged the sheet is
    // done; with one more pie chosen it stays open for the rest.
    it.each([
      ['and ends', false],
      ['and goes on where they meant more', true],
    ])('asks that once people hear of a refund that had no answer, %s', async (_then, isMore) => {
      const path = 'pos-orders/*/payments/*/refund';
      await giveBackPie('duena@boldo.test', () =>
        shift.demo.switches.add({ method: 'POST', path, lose: 'answer', times: 99 }),
      );
      await waitFor(() => expect(titles()).toEqual(['Puede que el reembolso ya esté hecho']));
      shift.demo.switches.clear();
      // Reads the payments again, so that the refund has arrived on this device before the second
      // press.
      await act(() => queryClient.invalidateQueries());
      const pie = within(screen.getByLabelText('Pastel de choclo'));
      if (isMore) fireEvent.press(pie.getByRole('button', { name: 'Más' }));
      press('Procesar reembolso');
      fireEvent.press(await screen.findByRole('button', { name: 'Sí, falta cobrarlos' }));
      expect(refunds()).toHaveLength(1);
      expect(onClose).toHaveBeenCalledTimes(isMore ? 0 : 1);
      if (isMore) expect(screen.getByRole('button', { name: 'Procesar reembolso' })).toBeVisible();
    });

    // The look for the first refund is started, and awaited only after a second one has been
    // noted. When it finishes it must not wipe the newer note, so it answers null and the store
    // still holds the 9.900.
    it('keeps in mind what goes back while an earlier refund is looked at', async () => {
      await start('duena@boldo.test');
      // An amount of 0 leaves nothing to be owed again, so the look has no question to bring back.
      const owedByNobody = { amount: 0, refundedBefore: 0, total: 26_200, discount: 0 };
      noteLastRefund(order.id, owedByNobody);
      const looking = readOwedAgain(order.id);
      const next = { ...owedByNobody, amount: 9900 };
      noteLastRefund(order.id, next);
      expect(await looking).toBeNull();
      expect(useLastRefunds.getState().byOrder[order.id]).toEqual(next);
    });

    it('asks that on the order, once, where people have closed the sheet without an answer', async () => {
      const path = 'pos-orders/*/payments/*/refund';
      await giveBackPie('duena@boldo.test', () =>
        shift.demo.switches.add({ method: 'POST', path, lose: 'answer', times: 99 }),
      );
      await waitFor(() => expect(titles()).toEqual(['Puede que el reembolso ya esté hecho']));
      shift.demo.switches.clear();
      // The sheet goes away while the outcome is open, so the order has to bring up the question
      // by itself. Once it is answered, the 9.900 can be charged and the question does not return.
      screen.unmount();
      show(<OrderDetailActions order={await fetchOrderById(order.id)} onChanged={onDone} />);
      await screen.findByText('¿El cliente todavía paga los $9.900 que se le devolvieron?');
      press('Responder');
      fireEvent.press(await screen.findByRole('button', { name: 'Sí, falta cobrarlos' }));
      expect(await screen.findByRole('button', { name: 'Cobrar $9.900' })).toBeVisible();
      expect(screen.queryByText(/todavía paga/)).toBeNull();
    });
  });

  // Half off the juices takes 3.200 from the order and nothing from the pies. Of the 23.000 that
  // are left, 2.000 are paid in cash and the rest with the card, and a pie still goes back at its
  // full 9.900.
  it('gives back a dish that was in no promotion in full, on the gift card that paid it', async () => {
    await start('duena@boldo.test');
    const { state } = shift.demo;
    const [promotion] = state.promotions.values();
    const [card] = [...state.giftCards.values()].filter(({ code }) => code === SAMPLE_CARDS.full);
    if (!promotion || !card) throw new Error('Nothing is on offer.');
    // A copy of a promotion that the demo has, so that only the terms that matter here are spelled
    // out.
    put(state.promotions, {
      ...promotion,
      id: 'half',
      type: 'ITEM_DISCOUNT',
      conditions: { productIds: [productId('Jugo natural')] },
      rewards: { discountType: 'PERCENT', discountValue: 50 },
    });
    const { total, items } = await apiClient
      .post(`pos-orders/${order.id}/apply-promotions`)
      .json<PosOrder>();
    expect(items.map(({ discountTotal }) => discountTotal)).toEqual(['0.00', '3200.00']);
    await pay('Efectivo', 2000);
    await pay('Gift card', Number(total) - 2000, card.code);
    // Read after the payment and before the refund, so that the last check can expect exactly
    // 9.900 more.
    const paidBalance = Number(card.balance);
    showRefund();

    fireEvent.press(await screen.findByRole('radio', { name: /^Efectivo/ }));
    press('Método de devolución: Efectivo');
    // Money that was paid in cash cannot be sent to a gift card, so the card is missing from the
    // ways back until its own payment is chosen.
    expect(screen.queryByRole('button', { name: 'Gift card' })).toBeNull();
    press('Débito');
    // Tapping another payment keeps the way back that was chosen by hand, so the sheet still says
    // "Débito" and the card has to be picked.
    fireEvent.press(screen.getByRole('radio', { name: /^Gift card/ }));
    press('Método de devolución: Débito');
    press('Gift card');
    const pie = within(screen.getByLabelText('Pastel de choclo'));
    fireEvent.press(pie.getByRole('button', { name: 'Más' }));
    write('Motivo (obligatorio)', 'Llegó frío');
    press('Procesar reembolso');
    await waitFor(() => expect(titles()).toEqual(['Reembolso procesado']));
    expect(refunds()).toMatchObject([{ amount: '9900.00' }]);
    expect(Number(card.balance)).toBe(paidBalance + 9900);
  });

  it('of everything brings redeemed points back, and says that the tip stays', async () => {
    await start('duena@boldo.test');
    const member = [...shift.demo.state.loyaltyAccounts.values()].find(
      ({ identifier }) => identifier === SAMPLE_MEMBER,
    );
    const points = member?.points ?? 0;
    await apiClient
      .post('loyalty/accounts/redeem', {
        json: { identifier: SAMPLE_MEMBER, posOrderId: order.id, points },
      })
      .json();
    expect(member?.points).toBe(0);
    // The tip is paid on top of the balance and is no part of what the sheet offers to give back.
    await pay('Débito', balanceOf(order).toNumber(), undefined, 2500);
    showRefund();
    expect(await screen.findByText('La propina de $2.500 no se devuelve.')).toBeVisible();
    // Points return only with a refund of everything. The note therefore appears at 1.000 and goes
    // away when the full amount is back in the field.
    const keptPoints = () => screen.queryAllByText(/canjeó puntos en esta venta, vuelven recién/);
    const amount = screen.getByLabelText(/^Monto/);
    // Keeps the proposed amount just as the field wrote it, to be typed back unchanged.
    const { value: all } = amount.props;
    fireEvent.changeText(amount, '1000');
    await waitFor(() => expect(keptPoints()).toHaveLength(1));
    fireEvent.changeText(amount, all);
    expect(keptPoints()).toEqual([]);
    write('Motivo (obligatorio)', 'Se fueron');
    press('Procesar reembolso');
    await waitFor(() => expect(titles()).toEqual(['Reembolso procesado']));
    expect(order.status).toBe('REFUNDED');
    expect(member?.points).toBe(points);
  });

  // With the first line gone and the other priced at 0, a payment of 0 completes the sale while
  // the points stay spent. There is no amount to ask for, and the request goes to the order as a
  // whole instead of to one payment.
  it('takes back a sale that has cost nothing, and brings its points back once, though its answer is lost', async () => {
    await start('caja@boldo.test');
    const member = [...shift.demo.state.loyaltyAccounts.values()].find(
      ({ identifier }) => identifier === SAMPLE_MEMBER,
    );
    const points = member?.points ?? 0;
    const redemption = { identifier: SAMPLE_MEMBER, posOrderId: order.id, points };
    await apiClient.post('loyalty/accounts/redeem', { json: redemption }).json();
    order.items = order.items.slice(1);
    for (const item of order.items) Object.assign(item, { unitPrice: '0.00', lineTotal: '0.00' });
    await pay('Efectivo', 0);
    expect([order.status, member?.points]).toEqual(['COMPLETED', 0]);
    showRefund();
    await screen.findByText(/^Esta venta quedó en \$0: no hay dinero que devolver/);
    expect(screen.queryByLabelText(/^Monto/)).toBeNull();
    write('Motivo (obligatorio)', 'Era otro cliente');
    press('Procesar reembolso');
    // The approved request is done without an answer. The points must come back once, so the
    // member ends with the number held before the redemption.
    loseApproved('pos-orders/*/payments/refund-order');
    await approve();
    await waitFor(() => expect(titles()).toEqual(['Reembolso procesado']));
    expect([order.status, member?.points]).toEqual(['REFUNDED', points]);
  });

  // The same failure has two explanations: while other tills are open, people are led to them, and
  // once all are closed they read that there is none.
  it('leads who has no till to the tills of others, as long as there are any', async () => {
    await start('encargada@boldo.test');
    await pay('Efectivo', balanceOf(order).toNumber());
    shift.setBranch({ allowMultipleOpenSessions: true });
    showRefund();
    await screen.findByLabelText(/^Monto/);
    write('Motivo (obligatorio)', 'Llegó frío');
    press('Procesar reembolso');
    await waitFor(() => expect(toasts).toHaveLength(1));
    expect(toasts[0]?.description).toMatch(/^Hay otras cajas abiertas\. Hacelo en el dispositivo/);
    // The tills are closed in the records themselves, without anybody doing so in the app.
    for (const till of shift.demo.state.tills.values()) till.status = 'CLOSED';
    press('Procesar reembolso');
    await waitFor(() => expect(toasts).toHaveLength(2));
    expect(toasts[1]?.description).toMatch(/^No hay caja abierta/);
  });

  it('sends nobody to the kitchen for what comes from a shelf', async () => {
    await start('duena@boldo.test');
    for (const item of order.items) item.productId = productId('Mermelada de la casa');
    await pay('Efectivo', balanceOf(order).toNumber());
    showRefund();
    await screen.findByLabelText(/^Monto/);
    // Only the product tells that the item comes from a shelf. Pressing before it was read might
    // still bring the advice to warn the kitchen, so the test waits for that read.
    const isRead = () => shift.takeCalls().some((call) => /^GET products\/.+/.test(call));
    await waitFor(() => expect(isRead()).toBe(true));
    write('Motivo (obligatorio)', 'Estaba vencida');
    press('Procesar reembolso');
    await waitFor(() => expect(titles()).toEqual(['Reembolso procesado']));
    expect(toasts[0]?.description).toBeUndefined();
  });

  // The 3.200 were taken off the whole order, so a pie carries its share: 9.900 × 23.000 / 26.200
  // is about 8.690,8, which the field proposes as 8.691. Up to the full 9.900 may still be typed.
  it('of one dish can be corrected where only the order has a discount, up to its price, and go back another way', async () => {
    await start('duena@boldo.test');
    const json = { type: 'DISCOUNT', mode: 'FIXED', value: 3200 };
    await apiClient.post(`pos-orders/${order.id}/adjustments`, { json }).json();
    await pay('Efectivo', 23000);
    // pay goes straight to the service, so what a device remembers of its own payments has to be
    // noted by hand.
    noteTaken(order.id, 'at this device', {
      paymentMethodId: paymentMethodId('Efectivo'),
      amount: 23000,
    });
    showRefund();
    const pie = within(await screen.findByLabelText('Pastel de choclo'));
    fireEvent.press(pie.getByRole('button', { name: 'Más' }));
    write('Motivo (obligatorio)', 'Llegó frío');
    const amount = screen.getByLabelText('Monto (máx. $9.900)');
    expect(amount.props.value).toBe('8.691');
    // One peso over the maximum: this press must send nothing, and the only refund below is the
    // one of 9.900.
    fireEvent.changeText(amount, '9901');
    press('Procesar reembolso');
    fireEvent.changeText(amount, '9900');
    fireEvent.press(await screen.findByRole('button', { name: 'Método de devolución: Efectivo' }));
    fireEvent.press(await screen.findByRole('button', { name: 'Débito' }));
    press('Procesar reembolso');
    await waitFor(() => expect(titles()).toEqual(['Reembolso procesado']));
    expect(refunds()).toMatchObject([
      { amount: '9900.00', paymentMethodId: paymentMethodId('Débito') },
    ]);
    // The receipt keeps the cash payment and lists the money given back as an entry of its own.
    const { payments: onReceipt } = await readHowPaid(queryClient, await fetchOrderById(order.id));
    expect(onReceipt).toMatchObject([{ method: 'Efectivo' }, { method: 'Devuelto' }]);
  });

  // The refund of 4.000 is made, but neither its answer nor a look at the payments gets through.
  // The next try has to tell of it first. Only a further one adds its own amount: 4.000 + 4.000 =
  // 8.000 on a new sheet, or 4.000 + 5.000 = 9.000 on the same one.
  it.each([
    ['the next sheet', { reopens: true, next: '4000', refunded: '8000.00' }],
    ['the next amount', { reopens: false, next: '5000', refunded: '9000.00' }],
  ])('that nobody could look up is told before %s goes out', async (_case, example) => {
    await start('duena@boldo.test');
    await pay('Efectivo', 23800);
    const { unmount } = showRefund();
    const refund = async (amount: string) => {
      fireEvent.changeText(await screen.findByLabelText(/^Monto/), amount);
      write('Motivo (obligatorio)', 'Error de cobro');
      press('Procesar reembolso');
    };
    await screen.findByLabelText(/^Monto/);
    const path = 'pos-orders/*/payments';
    shift.demo.switches.add({ path: `${path}/*/refund`, lose: 'answer' });
    let reads = 0;
    // The count lets one read pass after this point. The ones after it, which could show whether
    // the refund is there, get lost.
    shift.demo.switches.add({ path, times: 5, lose: 'request', when: () => ++reads > 1 });
    await refund('4000');
    await waitFor(() => expect(titles()).toEqual(['Puede que el reembolso ya esté hecho']));
    shift.demo.switches.clear();

    if (example.reopens) {
      unmount();
      showRefund();
    }
    await refund(example.next);
    await waitFor(() =>
      expect(toasts[1]?.description).toMatch(/^El reembolso anterior de \$4\.000/),
    );
    // Whoever presses on without reading gives nothing more.
    press('Procesar reembolso');
    // Checked right after the press, which only acknowledges the notice: the first refund is still
    // the only one.
    expect(refunds()).toHaveLength(1);
    await refund(example.next);
    await waitFor(() => expect(titles()[2]).toBe('Reembolso procesado'));
    expect(payments()).toEqual([['PARTIALLY_REFUNDED', example.refunded]]);
  });

  it('pressed twice, and approved twice, is asked for and made once', async () => {
    await start('caja@boldo.test');
    await pay('Débito', 23800);
    showRefund();
    fireEvent.changeText(await screen.findByLabelText(/^Monto/), '4000');
    write('Motivo (obligatorio)', 'Error de cobro');
    fireEvent.press(await screen.findByRole('button', { name: 'Método de devolución: Débito' }));
    press('Efectivo');
    pressTwice('Procesar reembolso');
    fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
    // The way back differs from the way it was paid, so the manager gets to read both along with
    // the amount.
    expect(screen.getByText('Se devuelven $4.000 · Efectivo · se pagó con Débito')).toBeVisible();
    for (const digit of '8642') press(digit);
    pressTwice('Autorizar');
    await waitFor(() => expect(onClose).toHaveBeenCalled());
    // waitFor is content with the first close. The extra moment gives a second request time to
    // show up, if there were one.
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(titles()).toEqual(['Reembolso procesado']);
    expect(onClose).toHaveBeenCalledTimes(1);
    expect(payments()).toEqual([['PARTIALLY_REFUNDED', '4000.00']]);
    // Four taps lead to two requests: the one that is refused for want of an approval, and the one
    // that makes the refund.
    const asked = shift.demo.switches.received.filter(({ path }) => path.endsWith('/refund'));
    expect(asked.map(({ status }) => status)).toEqual([403, 201]);
  });

  it('tells who approves it that it was paid in another way, also when that one was deleted since', async () => {
    await start('caja@boldo.test');
    await pay('Débito', 26200);
    // With the method deleted its name cannot be shown any more, but the manager still has to read
    // that the money leaves in another way than it came.
    shift.demo.state.paymentMethods.delete(paymentMethodId('Débito'));
    showRefund();
    fireEvent.press(await screen.findByRole('button', { name: /^Método de devolución/ }));
    fireEvent.press(await screen.findByRole('button', { name: 'Efectivo' }));
    write('Motivo (obligatorio)', 'Error de cobro');
    press('Procesar reembolso');
    fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
    expect(
      screen.getByText('Se devuelven $26.200 · Efectivo · se pagó con otro medio'),
    ).toBeVisible();
  });

  // The approved request and its repeat both go without an answer, and after that the service
  // refuses the used token. That refusal says nothing about the refund, which is made already, so
  // the toast may only say that it could be done.
  it('that a manager approved is made once, though two answers get lost', async () => {
    await start('caja@boldo.test');
    await pay('Efectivo', 23800);
    showRefund();
    fireEvent.changeText(await screen.findByLabelText(/^Monto/), '4000');
    write('Motivo (obligatorio)', 'Error de cobro');
    press('Procesar reembolso');
    const path = 'pos-orders/*/payments/*/refund';
    loseApproved(path);
    loseApproved(path);
    const { switches } = shift.demo;
    // A service may ask for an approval before it looks whether it knows the request.
    switches.add({
      path,
      times: 9,
      // Refuses a request without a token, and one whose token the service has received more than
      // once.
      when({ headers: { 'x-approval-token': approval } }) {
        const isSame = ({ headers }: (typeof switches.received)[number]) =>
          headers['x-approval-token'] === approval;
        return !approval || switches.received.filter(isSame).length > 1;
      },
      answer: { status: 403, body: { errorCode: 'APPROVAL_REQUIRED' } },
    });
    await approve();
    await waitFor(() => expect(titles()).toEqual(['Puede que el reembolso ya esté hecho']));
    expect(refunds()).toHaveLength(1);

    // No PIN follows this press: it has to find the refund that is there, without a manager and
    // without another 4.000.
    press('Procesar reembolso');
    await waitFor(() => expect(titles()[1]).toBe('Reembolso procesado'));
    expect(payments()).toEqual([['PARTIALLY_REFUNDED', '4000.00']]);
  });

  it.each([
    ['', 'duena@boldo.test', async () => {}],
    [' that a manager has approved', 'caja@boldo.test', approve],
  ])('that a colleague made meanwhile is told before another%s goes out', async (...who) => {
    // The first entry only completes the title of the test.
    const [, email, mayApprove] = who;
    await start(email);
    await pay('Efectivo', 23800);
    showRefund();
    fireEvent.changeText(await screen.findByLabelText(/^Monto/), '4000');
    write('Motivo (obligatorio)', 'Error de cobro');
    const [paid] = order.payments;
    // Plays the colleague by writing into the payment record. It returns false so that it can also
    // stand as the condition of a switch without touching the request.
    const giveBack = () => {
      Object.assign(paid ?? {}, { refundedAmount: '4000.00', status: 'PARTIALLY_REFUNDED' });
      return false;
    };
    const isApproval = email.startsWith('caja');
    // With an approval the money goes back while the PIN is being checked, otherwise just before
    // the press. In both cases the sheet has already read the payments and does not know of it.
    if (isApproval) shift.demo.switches.add({ path: 'pos/approve-action', when: giveBack });
    else giveBack();
    press('Procesar reembolso');
    await mayApprove();
    await waitFor(() => expect(toasts[0]?.description).toMatch(/devolvieron \$4\.000 de esta/));
    // Nothing has been sent yet, as people must first read of the other 4.000. The second try then
    // adds theirs, which makes 8.000.
    expect(refunds()).toHaveLength(0);
    fireEvent.changeText(await screen.findByLabelText(/^Monto/), '4000');
    press('Procesar reembolso');
    await mayApprove();
    await waitFor(() => expect(titles()[1]).toBe('Reembolso procesado'));
    expect(payments()).toEqual([['PARTIALLY_REFUNDED', '8000.00']]);
  });

  // First a colleague gives back the same 4.000 while ours gets lost: the payment looks as
  // expected, and yet ours has to be sent again, for 8.000 in all. Then 12.000 of the remaining
  // 15.800 go while our 5.000 get lost; 3.800 no longer cover them, so that try fails. The last
  // 3.000 bring it to 23.000.
  it('that got lost is not taken for made because a colleague gave back as much, or more', async () => {
    await start('duena@boldo.test');
    await pay('Efectivo', 23800);
    const path = `pos-orders/${order.id}/payments/${order.payments[0]?.id}/refund`;
    const refundBeside = async (amount: string, colleagues: number) => {
      fireEvent.changeText(await screen.findByLabelText(/^Monto/), amount);
      write('Motivo (obligatorio)', 'Llegó frío');
      const json = { amount: colleagues, reason: 'Llegó frío' };
      // A promise is truthy, so this condition both sends the colleague's refund and makes the
      // switch catch ours. The delay gives the colleague's request time to arrive.
      const askColleague = () => Boolean(apiClient.post(path, { json }));
      shift.demo.switches.add({ path, lose: 'request', delayMs: 100, when: askColleague });
      press('Procesar reembolso');
    };
    const { unmount } = showRefund();
    await refundBeside('4000', 4000);
    await waitFor(() => expect(titles()).toEqual(['Reembolso procesado']));
    expect(payments()).toEqual([['PARTIALLY_REFUNDED', '8000.00']]);
    unmount();

    showRefund();
    await screen.findByLabelText('Monto (máx. $15.800)');
    await refundBeside('5000', 12000);
    await waitFor(() => expect(titles()[1]).toBe('No se pudo procesar el reembolso.'));
    fireEvent.changeText(await screen.findByLabelText('Monto (máx. $3.800)'), '3000');
    press('Procesar reembolso');
    await waitFor(() => expect(titles()[2]).toBe('Reembolso procesado'));
    expect(payments()).toEqual([['PARTIALLY_REFUNDED', '23000.00']]);
  });

  it('is done when the server made it and stumbled afterwards', async () => {
    await start('duena@boldo.test');
    await pay('Efectivo', 23800);
    showRefund();
    fireEvent.changeText(await screen.findByLabelText(/^Monto/), '4000');
    write('Motivo (obligatorio)', 'Error de cobro');
    const path = 'pos-orders/*/payments/*/refund';
    // The refund is made and answered with a 500. The sheet has to look at the payments before it
    // calls that a failure, so a single toast tells of success.
    shift.demo.switches.add({ path, lose: 'answer', answer: { status: 500 } });
    press('Procesar reembolso');
    await waitFor(() => expect(titles()).toEqual(['Reembolso procesado']));
    expect(onClose).toHaveBeenCalledTimes(1);
    expect(refunds()).toHaveLength(1);
  });

  it('that a manager approved asks for nobody again, though the server stumbled over it', async () => {
    await start('caja@boldo.test');
    await pay('Efectivo', 23800);
    showRefund();
    fireEvent.changeText(await screen.findByLabelText(/^Monto/), '4000');
    write('Motivo (obligatorio)', 'Error de cobro');
    press('Procesar reembolso');
    stumble('pos-orders/*/payments/*/refund', { isApproved: true });
    await approve();
    await waitFor(() => expect(titles()).toEqual(['Puede que el reembolso ya esté hecho']));
    // Closing now would leave people without knowing whether the money went back, so the sheet
    // asks first, and "Quedarme" keeps it open.
    press('Cerrar');
    await screen.findByText('¿Salir sin saber si quedó?');
    press('Quedarme');
    shift.demo.switches.clear();
    // The manager is not fetched again: no PIN is typed after this press, and there is still one
    // refund at the end.
    press('Procesar reembolso');
    await waitFor(() => expect(titles()[1]).toBe('Reembolso procesado'));
    expect(refunds()).toHaveLength(1);
  });

  it('is left without a question once people have read that it was made', async () => {
    await start('duena@boldo.test');
    await pay('Efectivo', 23800);
    showRefund();
    fireEvent.changeText(await screen.findByLabelText(/^Monto/), '4000');
    write('Motivo (obligatorio)', 'Error de cobro');
    stumble('pos-orders/*/payments/*/refund');
    press('Procesar reembolso');
    await waitFor(() => expect(titles()).toEqual(['Puede que el reembolso ya esté hecho']));
    shift.demo.switches.clear();
    // Carries out at once the look that was put off. The key has to be the one under which the
    // sheet left it for this order.
    await act(() => finishLook(`unheard refund ${order.id}`));
    expect(titles()[1]).toBe('Ya quedó registrado');
    // The outcome is known by now, so closing loses nothing and asks nothing.
    press('Cerrar');
    expect(screen.queryByText('¿Salir sin saber si quedó?')).toBeNull();
    expect(onClose).toHaveBeenCalledTimes(1);
    // Whoever goes on typing has something to lose again.
    write('Motivo (obligatorio)', 'Otro error');
    press('Cerrar');
    await screen.findByText('¿Descartar lo que escribiste?');
  });

  it('takes what is left of another payment, and keeps an amount when the same one is tapped', async () => {
    await start('duena@boldo.test');
    // The field shows whole pesos: 5.000,21 reads 5.000, and 18.799,79 reads 18.800.
    await pay('Efectivo', 5000.21);
    await pay('Débito', 18799.79);
    showRefund();
    const tap = async (method: RegExp) =>
      fireEvent.press(await screen.findByRole('radio', { name: method }));
    const amount = () => screen.getByLabelText(/^Monto/).props.value;
    await tap(/^Débito/);
    write('Monto (máx. $18.800)', '2000');
    // Tapping the payment that is already chosen must not overwrite the typed 2.000; tapping
    // another one puts in what is left of that.
    await tap(/^Débito/);
    expect(amount()).toBe('2.000');
    await tap(/^Efectivo/);
    expect(amount()).toBe('5.000');
    await tap(/^Débito/);
    expect(amount()).toBe('18.800');
  });

  // Of 26.200 only 23.800 are paid. Giving everything back ends the order, and the missing 2.400
  // would then never be charged, so the sheet asks about them before it sends anything.
  it('of a whole order sends each payment back the way it came, once people know what nobody pays then', async () => {
    await start('duena@boldo.test');
    await pay('Efectivo', 5000.21);
    await pay('Débito', 18799.79);
    showRefund();
    fireEvent.press(await screen.findByRole('button', { name: 'Orden completa' }));
    // Somebody has to count the cash.
    expect(screen.getByText('Se devuelven $23.800')).toBeVisible();
    expect(await screen.findByText('Efectivo $5.000 · Débito $18.800')).toBeVisible();
    // The amount is settled by the payments themselves, but a reason is still missing.
    expect(screen.getByRole('button', { name: 'Procesar reembolso' })).toBeDisabled();
    write('Motivo (obligatorio)', 'No llegó');
    press('Procesar reembolso');
    await screen.findByText('¿Ya no se cobran los $2.400 que faltan?');
    press('Volver');
    await waitFor(() =>
      expect(screen.getByRole('button', { name: 'Procesar reembolso' })).toBeEnabled(),
    );
    // Going back from the question has left every payment as it was.
    expect(refunds()).toEqual([]);
    press('Procesar reembolso');
    fireEvent.press(await screen.findByRole('button', { name: 'Devolver igual' }));
    await waitFor(() => expect(onClose).toHaveBeenCalled());
    // The refunds carry the exact amounts with their cents, not the rounded ones that the sheet
    // shows.
    expect(refunds().map((one) => [one.paymentMethodId, one.amount])).toEqual([
      [paymentMethodId('Efectivo'), '5000.21'],
      [paymentMethodId('Débito'), '18799.79'],
    ]);
    expect(order.status).toBe('REFUNDED');
  });

  // The gift card paid only 3.800, so it cannot take the cash of the rest as well and is not
  // offered as the one way for all.
  it('of a whole order goes back the one way that somebody chooses, never to the gift card of a part', async () => {
    await start('duena@boldo.test');
    await pay('Gift card', 3800, SAMPLE_CARDS.full);
    await pay('Efectivo', 22400);
    showRefund();
    fireEvent.press(await screen.findByRole('button', { name: 'Orden completa' }));
    press('Un método');
    write('Motivo (obligatorio)', 'No llegó');
    // The reason is there; what is missing is the way back, which nobody has chosen yet.
    expect(screen.getByRole('button', { name: 'Procesar reembolso' })).toBeDisabled();
    fireEvent.press(screen.getByRole('button', { name: /^Método de devolución/ }));
    const debit = await screen.findByRole('button', { name: 'Débito' });
    expect(screen.queryByRole('button', { name: 'Gift card' })).toBeNull();
    fireEvent.press(debit);
    press('Procesar reembolso');
    await waitFor(() => expect(onClose).toHaveBeenCalled());
    // There is still one refund for each payment, and both go the chosen way.
    expect(refunds().map((one) => [one.paymentMethodId, one.amount])).toEqual([
      [paymentMethodId('Débito'), '3800.00'],
      [paymentMethodId('Débito'), '22400.00'],
    ]);
  });
});

it('a line discount that a manager approved is applied once, though its answer is lost', async () => {
  await start('caja@boldo.test');
  const [pie] = order.items;
  show(
    <LineDiscountSheet
      orderId={order.id}
      itemId={pie?.id ?? ''}
      itemName="Pastel de choclo"
      itemLineTotal={19800}
      onClose={onClose}
    />,
  );
  fireEvent.press(await screen.findByText('Porcentaje %'));
  write('Porcentaje (%)', '50');
  press('Aplicar');
  loseApproved('pos-orders/*/adjustments');
  // Half of 19.800, as the manager reads it before typing the PIN.
  expect(await screen.findByText('Descuento de $9.900 (50%)')).toBeVisible();
  shift.demo.switches.add({
    method: 'GET',
    path: 'pos-orders/*',
    lose: 'request',
    // Once the discount is in the records, a read of the order fails too, so nothing can tell this
    // device that it was applied. That is why the sheet reports trouble and stays open.
    when: () => order.adjustments.length > 0,
  });
  await approve();
  await waitFor(() => expect(toasts).toHaveLength(1));
  expect(onClose).not.toHaveBeenCalled();

  // The same percentage again: the discount is found and the sheet closes, with one adjustment in
  // the records and no second PIN.
  press('Aplicar');
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect(order.adjustments).toEqual([
    expect.objectContaining({ orderItemId: pie?.id, mode: 'PERCENT', value: '50' }),
  ]);
});

it('a line discount pressed twice is sent once', async () => {
  await start('duena@boldo.test');
  const line = { itemId: order.items[0]?.id ?? '', itemName: 'Pastel', itemLineTotal: 19800 };
  show(<LineDiscountSheet orderId={order.id} {...line} onClose={onClose} />);
  fireEvent.changeText(await screen.findByLabelText('Monto (CLP)'), '1000');
  pressTwice('Aplicar');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  // Success is told by the closing sheet alone, so a toast here would mean trouble.
  expect(toasts).toEqual([]);
  expect(order.adjustments).toHaveLength(1);
  const path = `pos-orders/${order.id}/adjustments`;
  // Counted among the requests received, so a second one would show even if the service had
  // recognised it and stored nothing.
  expect(shift.demo.switches.received.filter((call) => call.path === path)).toHaveLength(1);
});

it('a line discount that turns out to be there is not followed by another that nobody has typed anew', async () => {
  await start('duena@boldo.test');
  const line = { itemId: order.items[0]?.id ?? '', itemName: 'Pastel', itemLineTotal: 19800 };
  show(<LineDiscountSheet orderId={order.id} {...line} onClose={onClose} />);
  fireEvent.changeText(await screen.findByLabelText('Monto (CLP)'), '1000');
  // The 1.000 are taken off, but the service answers with errors from then on, and the device
  // cannot tell that it worked.
  stumble('pos-orders/*/adjustments');
  press('Aplicar');
  await waitFor(() => expect(titles()).toEqual(['Error en el servidor']));
  shift.demo.switches.clear();
  // Another amount is typed over one whose fate is unknown. The next press must report the 1.000
  // that are there, and not add 1.500 to them.
  write('Monto (CLP)', '1500');
  press('Aplicar');
  await waitFor(() => expect(titles()).toHaveLength(2));
  expect(titles()[1]).toBe('Ya estaba hecho');
  // The field is emptied along with the notice, which disables the button: one more careless press
  // cannot send the 1.500 after all.
  await waitFor(() => expect(screen.getByLabelText('Monto (CLP)')).toHaveDisplayValue(''));
  expect(screen.getByRole('button', { name: 'Aplicar' })).toBeDisabled();
  expect(order.adjustments).toHaveLength(1);
});

it('a second discount takes no more than the first has left of the line', async () => {
  await start('duena@boldo.test');
  const path = `pos-orders/${order.id}`;
  const [pie] = order.items;
  // Leaves 5.000 of the 19.800 for the pies, and the sheet has to reckon from those.
  const json = { type: 'DISCOUNT', mode: 'FIXED', value: 14800, orderItemId: pie?.id };
  await apiClient.post(`${path}/adjustments`, { json }).json();
  show(<OrderLines order={await apiClient.get(path).json<PosOrder>()} />);
  press('Aplicar descuento a Pastel de choclo');
  fireEvent.press(await screen.findByText('Porcentaje %'));
  write('Porcentaje (%)', '10');
  expect(screen.getByText('$4.500')).toBeOnTheScreen();
  press('Aplicar');
  // Ten percent of the remaining 5.000 is 500, which leaves the 4.500 shown above. With an earlier
  // discount on the line it goes out in pesos, since the service would take a percentage off the
  // full price.
  await waitFor(() => expect(order.adjustments[1]).toMatchObject({ mode: 'FIXED', value: '500' }));
});

it('a percentage that is typed while a colleague adds to the line shows what it takes off now', async () => {
  await start('duena@boldo.test');
  const path = `pos-orders/${order.id}`;
  const lines = show(<OrderLines order={await apiClient.get(path).json<PosOrder>()} />);
  press('Aplicar descuento a Pastel de choclo');
  fireEvent.press(await screen.findByText('Porcentaje %'));
  write('Porcentaje (%)', '10');
  expect(screen.getByText('− $1.980')).toBeOnTheScreen();
  // A third pie raises the full price from 19.800 to 29.700. That is more than a changed discount,
  // so the sheet takes over the new line though a percentage is typed, and 10% becomes 2.970.
  Object.assign(order.items[0] ?? {}, { quantity: 3, lineTotal: '29700.00' });
  const grown = await apiClient.get(path).json<PosOrder>();
  lines.rerender(
    <PhoneFrame>
      <OrderLines order={grown} />
    </PhoneFrame>,
  );
  expect(screen.getByText('− $2.970')).toBeOnTheScreen();
  expect(screen.getByText('Línea: $29.700')).toBeOnTheScreen();
});

it('an order names the dish that no kitchen screen shows: nobody else brings it', async () => {
  await start('encargada@boldo.test');
  const { products, kdsScreens } = shift.demo.state;
  const { categoryId } = products.get(order.items[0]?.productId ?? '') ?? {};
  for (const screen of kdsScreens.values()) {
    // Takes the pie's category off the filters. An empty filter lets every category through, so
    // this works only while the screens of the branch keep some other category.
    screen.filterCategoryIds = screen.filterCategoryIds.filter((id) => id !== categoryId);
  }
  show(<OrderLines order={await apiClient.get(`pos-orders/${order.id}`).json<PosOrder>()} />);
  await screen.findByText('En ninguna pantalla de cocina: Pastel de choclo');
});

it('a bill that guests have yet to pay is not printed as a receipt', async () => {
  await start('caja@boldo.test');
  const read = await apiClient.get(`pos-orders/${order.id}`).json<PosOrder>();
  show(<OrderDetailActions order={read} onChanged={onDone} />);
  fireEvent.press(await screen.findByRole('button', { name: 'Más acciones de la orden' }));
  // The order is not paid, so the menu has to offer the bill under the name "precuenta", and the
  // print button repeats it.
  fireEvent.press(await screen.findByRole('button', { name: 'Ver precuenta' }));
  await screen.findByRole('button', { name: 'Imprimir precuenta' });
});

it('whose parts were read once, an order grows, is divided and charged while nobody can read them again', async () => {
  await start('caja@boldo.test');
  show(<OrderDetailActions order={await fetchOrderById(order.id)} onChanged={onDone} />);
  const charge = await screen.findByRole('button', { name: /^Cobrar / });
  // Set after the first reading, so the device knows the parts of the order once and is then
  // refused for good. The known answer has to keep charging and dividing possible.
  shift.demo.switches.add({ path: 'pos-orders/*/splits', times: 99, answer: { status: 403 } });
  await act(() => queryClient.invalidateQueries());
  expect(charge).toBeEnabled();
  press('Más acciones de la orden');
  await screen.findByRole('button', { name: 'Agregar productos' });
  expect(screen.getByRole('button', { name: 'Dividir por ítem' })).toBeVisible();
});

it('guests who owe nothing yet, as after a deposit, are served before their account is closed', async () => {
  await start('duena@boldo.test');
  // Brings the balance to 0 while the dishes are still to be cooked, which must not make
  // completing the sale the first thing on offer.
  const json = { type: 'DISCOUNT', mode: 'PERCENT', value: 100 };
  await apiClient.post(`pos-orders/${order.id}/adjustments`, { json }).json();
  show(<OrderDetailActions order={await fetchOrderById(order.id)} onChanged={onDone} />);
  await screen.findByRole('button', { name: 'Enviar a cocina' });
  // Without this wait a button that is merely late would pass for one that is not offered.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.queryByRole('button', { name: 'Completar venta' })).toBeNull();
  // Completing stays possible, but one step further away, in the menu.
  press('Más acciones de la orden');
  expect(await screen.findByRole('button', { name: 'Completar venta' })).toBeVisible();
});

it('an order that became cheaper after its payment tells what has to go back', async () => {
  await start('duena@boldo.test');
  const settings = shift.demo.state.branches.get(order.locationId)?.settings;
  // With this mode the order stays open when it is paid in full; otherwise it could not become
  // cheaper after its payment.
  Object.assign(settings ?? {}, { posOrderCompletionMode: 'MANUAL' });
  await pay('Débito', 26200);
  const path = `pos-orders/${order.id}`;
  const lines = show(<OrderLines order={await apiClient.get(path).json<PosOrder>()} />);
  // Everything is paid, so the lines offer no discount any more.
  expect(screen.queryByRole('button', { name: /^Aplicar descuento/ })).toBeNull();
  lines.unmount();
  // After 26.200 were paid, 4.000 off the order leave just that much to give back.
  const json = { type: 'DISCOUNT', mode: 'FIXED', value: 4000 };
  await apiClient.post(`${path}/adjustments`, { json }).json();
  const summary = async () => (
    <OrderFinancialSummary order={await apiClient.get(path).json<PosOrder>()} />
  );
  const { unmount } = show(await summary());
  await screen.findByText('Pagado de más');
  expect(screen.getByText('$4.000')).toBeOnTheScreen();
  unmount();
  const [payment] = order.payments;
  const refund = { amount: 4000, reason: 'Descuento', refundMethodId: payment?.paymentMethodId };
  await apiClient.post(`${path}/payments/${payment?.id}/refund`, { json: refund }).json();
  // Drops what was read before the refund, so that the summary judges by the new state of the
  // payments.
  queryClient.clear();
  show(await summary());
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.queryByText('Pagado de más')).toBeNull();
});

it('an order that was paid on the web alone tells it, too, and how that money goes back', async () => {
  await start('duena@boldo.test');
  shift.demo.settings.salesTellWebPayments = false;
  const items = [{ product: 'Pastel de choclo' }];
  const online = placeOnlineOrder(shift.demo, { items, paymentStatus: 'PAID' });
  const { id } = await apiClient.post(`online-orders/${online.id}/convert`).json<PosOrder>();
  // The pie was paid in full on the web, so 2.000 off it are 2.000 too much. The till has no
  // payment of its own to refund, and the summary has to explain how the money gets back.
  const json = { type: 'DISCOUNT', mode: 'FIXED', value: 2000 };
  await apiClient.post(`pos-orders/${id}/adjustments`, { json }).json();
  show(<OrderFinancialSummary order={await fetchOrderById(id)} />);
  await screen.findByText('Pagado de más');
  expect(screen.getByText('$2.000')).toBeVisible();
  expect(screen.getByText(/^Se pagó en línea: devolvéselo al cliente/)).toBeVisible();
});

it('payments are listed with their tips, and one that was never completed is not listed as paid', async () => {
  await start('duena@boldo.test');
  const path = `pos-orders/${order.id}`;
  const payment = { paymentMethodId: paymentMethodId('Débito'), amount: 5000, tip: 500 };
  // Begun and never completed: it has to be listed as such, and its 5.000 must stay out of the sum
  // that counts as paid.
  const begun = { ...payment, offlineId: newId() };
  await apiClient.post(`${path}/payments`, { json: begun }).json();
  await pay('Efectivo', 6000);
  const sale = await apiClient.get(path).json<PosOrder>();
  const { rerender } = show(<OrderFinancialSummary order={sale} />);
  press('Ver desglose y pagos');
  await screen.findByText('Débito · sin completar');
  expect(screen.getByText('Efectivo')).toBeOnTheScreen();
  // Only the card payment has a tip; the cash payment without one must not get a line about it.
  expect(screen.getAllByText(/de propina$/)).toHaveLength(1);
  // The money is back with the guests.
  expect(screen.getByText('Pagado $6.000')).toBeOnTheScreen();
  rerender(<OrderFinancialSummary order={{ ...sale, status: 'REFUNDED' }} />);
  expect(screen.queryByText('Pagado $6.000')).toBeNull();
});

it('an order that a manager let go is void, though the answer is lost', async () => {
  await start('caja@boldo.test');
  show(<VoidOrderSheet orderId={order.id} onVoided={onDone} onClose={onClose} />);
  // Spaces alone are no reason, so the button stays disabled.
  fireEvent.changeText(await screen.findByLabelText('Motivo de la anulación'), '  ');
  expect(screen.getByRole('button', { name: 'Anular orden' })).toBeDisabled();
  write('Motivo de la anulación', ' Se arrepintió ');
  press('Anular orden');
  const path = `pos-orders/${order.id}/void`;
  loseApproved(path);
  await approve();
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect(onDone).toHaveBeenCalledTimes(1);
  expect(titles()).toEqual(['Orden anulada']);
  expect(order.status).toBe('VOIDED');
  const sent = shift.demo.switches.received.filter((call) => call.path === path);
  // Two requests in all, each with the trimmed reason. The lost answer did not lead to a third.
  expect(sent.map(({ body }) => body)).toEqual(Array(2).fill({ reason: 'Se arrepintió' }));
});

it.each([
  ['cancelled', 'Cancelar la orden', 'Orden cancelada'],
  ['void', 'Anular orden', 'Orden anulada'],
])(
  'an order that is %s before the server stumbles is not told as undone',
  async (end, button, done) => {
    const isApproved = end === 'void';
    await start(isApproved ? 'caja@boldo.test' : 'duena@boldo.test');
    const sheet = { orderId: order.id, onClose };
    if (isApproved) {
      show(<VoidOrderSheet {...sheet} onVoided={onDone} />);
      fireEvent.changeText(await screen.findByLabelText('Motivo de la anulación'), 'Se fueron');
    } else show(<CancelOrderSheet {...sheet} onCancelled={onDone} />);
    // Waits for the reads of the opening sheet, so that the trouble added below concerns only what
    // the press sets off.
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    press(button);
    stumble(`pos-orders/${order.id}/*`, { isApproved });
    if (isApproved) await approve();
    // The two sheets report the error in different places, so the toasts and the text on the
    // screen are both read.
    const said = () => [...titles(), screen.queryByText('Error en el servidor')?.props.children];
    await waitFor(() => expect(said()).toContain('Error en el servidor'));
    expect(screen.queryByText('No se pudo cancelar')).toBeNull();

    shift.demo.switches.clear();
    // The order has already ended, and this press must report that as done instead of failing on
    // an order that can no longer be ended.
    press(button);
    await waitFor(() => expect(titles()).toContain(done));
    expect(onClose).toHaveBeenCalledTimes(1);
    // Nobody fetches the manager a second time.
    expect(shift.demo.switches.received.some(({ path }) => path === 'pos/approve-action')).toBe(
      false,
    );
  },
);

/** A gift card gives money for the order, and nobody completes that payment. */
function beginWithCard() {
  const json = {
    paymentMethodId: paymentMethodId('Gift card'),
    amount: 2300,
    giftCardCode: SAMPLE_CARDS.small,
    offlineId: newId(),
  };
  return apiClient.post(`pos-orders/${order.id}/payments`, { json });
}

it.each([
  ['hears', false],
  ['hears later, where nobody could look at first,', true],
])(
  'whoever cancels an order %s what a gift card has given for it without an answer',
  async (_when, isBlind) => {
    await start('duena@boldo.test');
    await beginWithCard();
    show(<CancelOrderSheet orderId={order.id} onCancelled={onDone} onClose={onClose} />);
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    const { switches } = shift.demo;
    const payments = `pos-orders/${order.id}/payments`;
    // The payments cannot be read while the order is cancelled, so the look for the gift card has
    // to be put off instead of being dropped.
    if (isBlind) switches.add({ path: payments, times: 99, answer: { status: 500 } });
    press('Cancelar la orden');
    if (isBlind) {
      // The failed read must have happened before the switches are cleared. Otherwise the first
      // look would succeed and the later one would go untested.
      await waitFor(() =>
        expect(switches.received).toContainEqual(
          expect.objectContaining({ path: payments, status: 500 }),
        ),
      );
      switches.clear();
      await finishLook(`cards of ${order.id}`);
    }
    // Other toasts, such as the one for the cancelled order, may stand beside this one, so it only
    // has to be among them.
    await waitFor(() =>
      expect(toasts).toContainEqual(
        expect.objectContaining({
          title: 'Mirá el saldo de la gift card: pueden faltarle $2.300',
          description: 'La orden se anuló. Devolvele al cliente solo lo que falte.',
        }),
      ),
    );
  },
);

it('of two people who charge the same guests with a gift card, only one is sent to give its money back', async () => {
  await start('duena@boldo.test');
  await beginWithCard();
  // Cash covers the whole balance although 2.300 have already been taken from the gift card, so
  // those have to go back to the card.
  await pay('Efectivo', balanceOf(order).toNumber());
  order.status = 'COMPLETED';
  // Two devices may come upon the same card. The text has to say that only one of the two people
  // gives the money back, or the guest would get it twice.
  await lookForOwedCards(order.id);
  expect(toasts).toMatchObject([{ description: expect.stringContaining('una sola de las dos') }]);
});

describe('an order that ends while a colleague adds to it', () => {
  /** The round has reached the service, and its event not yet this device. */
  const addRound = (dish: string) => {
    // Copies the first line under a new id straight into the records. The sheet can only learn of
    // it by asking the service again.
    const [line] = order.items;
    if (line) order.items.push({ ...line, id: newId(), productNameSnapshot: dish, quantity: 1 });
  };
  // The sheet must have read the order without the new round first. A dish that was there at the
  // opening is nothing to ask about.
  const isOpened = () => waitFor(() => expect(queryClient.isFetching()).toBe(0));

  test.each([
    ['Motivo (opcional)', 'Cancelar la orden', 'Cancelar todo', 'CANCELLED'],
    ['Motivo de la anulación', 'Anular orden', 'Anular todo', 'VOIDED'],
    ['Motivo (obligatorio)', 'Procesar reembolso', 'Devolver todo', 'REFUNDED'],
  ])('asks about each new dish once: "%s", "%s"', async (reason, button, confirm, ended) => {
    await start('duena@boldo.test');
    const ofOrder = { orderId: order.id, onClose };
    if (ended === 'REFUNDED') {
      // Only a paid order can be refunded, so this row pays the balance. The manual mode keeps it
      // from being completed by that.
      order.status = 'PREPARING';
      const settings = shift.demo.state.branches.get(order.locationId)?.settings;
      Object.assign(settings ?? {}, { posOrderCompletionMode: 'MANUAL' });
      await pay('Débito', balanceOf(order).toNumber());
      show(<RefundSheet {...ofOrder} onRefunded={onDone} />);
    } else if (ended === 'VOIDED') show(<VoidOrderSheet {...ofOrder} onVoided={onDone} />);
    else show(<CancelOrderSheet {...ofOrder} onCancelled={onDone} />);
    fireEvent.changeText(await screen.findByLabelText(reason), 'Se fueron');
    await isOpened();
    // Kept to show that going back from the question leaves the order as it was.
    const { status } = order;

    addRound('Cazuela');
    press(button);
    await screen.findByText(/^Recién se agregó 1× Cazuela\./);
    press('Volver');
    await waitFor(() => expect(screen.getByRole('button', { name: button })).toBeEnabled());
    expect(order.status).toBe(status);

    addRound('Flan');
    press(button);
    // The second question names only the flan: the first dish was already told, even though people
    // went back from it.
    await screen.findByText(/^Recién se agregó 1× Flan\./);
    press(confirm);
    await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
    expect(order.status).toBe(ended);
  });

  it('asks also about what came while the manager was fetched', async () => {
    await start('caja@boldo.test');
    show(<VoidOrderSheet orderId={order.id} onVoided={onDone} onClose={onClose} />);
    fireEvent.changeText(await screen.findByLabelText('Motivo de la anulación'), 'Se fueron');
    await isOpened();
    press('Anular orden');
    await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' });
    expect(screen.getByText(/^#\d+, de \$/)).toBeVisible();
    // The dish comes after the first check and before the approved request goes out, so the check
    // has to be made again once the manager has typed the PIN.
    addRound('Cazuela');
    await approve();
    await screen.findByText(/^Recién se agregó 1× Cazuela\./);
    expect(order.status).toBe('PENDING');
    // The approval still holds after the question, and the PIN is not asked for again.
    press('Anular todo');
    await waitFor(() => expect(order.status).toBe('VOIDED'));
  });
});

describe('an order that changes its table', () => {
  // A move is the only change that is sent with PATCH in these tests, so this counts the moves.
  const moves = () => shift.demo.switches.received.filter(({ method }) => method === 'PATCH');
  // Opens the sheet for the order, which stands at table 2, and chooses another table without
  // sending anything yet.
  const chooseTable = async (code: string) => {
    await start('garzon@boldo.test');
    const place = { locationId: order.locationId, currentTableId: order.tableId };
    show(<MoveTableSheet orderId={order.id} {...place} onMoved={onDone} onClose={onClose} />);
    fireEvent.press(await screen.findByRole('radio', { name: `Seleccionar mesa ${code}` }));
  };

  it('stays where it is when a colleague was faster', async () => {
    await chooseTable('3');
    expect(screen.queryByRole('radio', { name: 'Seleccionar mesa 4' })).toBeNull();
    const other = [...shift.demo.state.orders.values()].find(({ status }) => status === 'READY');
    // Another order takes table 3 after the sheet has read the room. The sheet looks again before
    // it sends, so no move goes out and the choice is dropped.
    Object.assign(other ?? {}, { tableId: tableId('3') });
    press('Mover a mesa 3');
    await screen.findByText('Esa mesa ya no está disponible. Elegí otra.');
    expect(screen.getByRole('button', { name: 'Elegí una mesa' })).toBeDisabled();
    expect(moves()).toEqual([]);
  });

  it.each([
    ['the waiter asks again', () => press('Mover a mesa 3')],
    ['the room is read again', () => act(() => queryClient.invalidateQueries())],
  ])('is there once, though nobody heard of it until %s', async (_when, hear) => {
    await chooseTable('3');
    // The move is made but its answer is lost, and so is the read that could confirm it. The sheet
    // can only say that the order may be there already.
    shift.demo.switches.add({ method: 'PATCH', path: 'pos-orders/*/table', lose: 'answer' });
    shift.demo.switches.add({ method: 'GET', path: `pos-orders/${order.id}`, lose: 'request' });
    press('Mover a mesa 3');
    // Too late: it is on its way.
    fireEvent.press(screen.getByRole('radio', { name: 'Seleccionar mesa 6' }));
    await screen.findByText('Puede que ya esté en mesa 3');
    // The kitchen's paper still names table 2, so people are warned even before the move is
    // certain.
    expect(screen.getByText(/dice mesa 2: avisá a la cocina/)).toBeVisible();
    await hear();
    await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
    expect(toasts.at(-1)).toMatchObject({
      title: 'Orden movida a mesa 3',
      // Its paper in the kitchen has the old one.
      description: expect.stringMatching(/dice mesa 2: avisá a la cocina/),
    });
    // Both ways of hearing of it rely on the order as the service has it, and neither sends the
    // move again.
    expect(moves()).toHaveLength(1);
  });

  it.each([
    ['takes along what its waiter adds next', false, '3'],
    ['leaves that to those who stay behind', true, '2'],
  ])('%s', async (_what, hasOthers, label) => {
    await chooseTable('3');
    // A second order under its own id stays at table 2, so the waiter's place there still has
    // somebody to serve.
    if (hasOthers) put(shift.demo.state.orders, { ...order, id: newId() });
    // This is the place to which the waiter adds next. It follows the order to table 3 when no
    // other order is left behind, and stays at table 2 otherwise.
    useActiveOrderStore.getState().openAtTable(tableId('2'), '2');
    press('Mover a mesa 3');
    await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
    expect(useActiveOrderStore.getState().place.tableLabel).toBe(label);
  });

  it.each([
    ['at once', null, 'Valentina Herrera'],
    ['once the waiter is done with something else', 'Barra', 'Valentina Herrera · Barra'],
  ])(
    'takes its party along, whose empty check-in would keep the table, %s',
    async (when, nameBefore, nameAfter) => {
      await chooseTable('3');
      order.orderName = nameBefore;
      const later = when !== 'at once';
      // In the later case this layer opens just after the sheet has closed. The question about the
      // party must not appear on top of it and waits in a toast instead.
      const other = { node: null, onBack: jest.fn() };
      // A press that is meant for that must not answer for the party.
      if (later)
        onClose.mockImplementationOnce(() => queueMicrotask(() => showLayer('other', other)));
      const orderName = 'Valentina Herrera';
      // The check-in is an order without dishes at the old table, under the name of the party.
      const checkIn = { ...order, id: newId(), orderName, items: [] };
      put(shift.demo.state.orders, checkIn);
      press('Mover a mesa 3');
      if (later) {
        await waitFor(() =>
          expect(toasts.at(-1)?.title).toBe(`¿${orderName} también se cambió de mesa?`),
        );
        // With the other layer gone, the action of the toast brings up the question that was held
        // back.
        act(() => removeLayer('other'));
        toasts.at(-1)?.action?.onPress();
      }
      // Saying yes completes the empty check-in, which frees its table. Its name goes to the order
      // that moved, before a name that the order already had.
      fireEvent.press(await screen.findByRole('button', { name: 'Sí, liberar la mesa' }));
      await waitFor(() => expect(checkIn.status).toBe('COMPLETED'));
      // By it, whoever charges them finds what they have paid ahead.
      expect(order).toMatchObject({ tableId: tableId('3'), orderName: nameAfter });
    },
  );
});

it('an order that waits for its payment says so also under the name that a colleague gives it', async () => {
  await start('garzon@boldo.test');
  // The name begins with a mark that the guests have paid 8.900, and the guest's own name follows
  // the separator.
  order.orderName = 'Ya pagó $8.900 · Ana';
  show(
    <RenameOrderSheet
      orderId={order.id}
      current={order.orderName}
      onRenamed={onDone}
      onClose={onClose}
    />,
  );
  // The field shows only the part that people may change, so nobody can delete the mark by
  // accident.
  expect(screen.getByLabelText('Nombre')).toHaveProp('value', 'Ana');
  write('Nombre', 'Sofía');
  press('Guardar');
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  // Saving puts the mark back in front of the new name.
  expect(order.orderName).toBe('Ya pagó $8.900 · Sofía');
  screen.unmount();
  show(<CancelOrderSheet orderId={order.id} onCancelled={onDone} onClose={onClose} />);
  // The sheet for cancelling reads the payment from that mark, so a renaming that lost it would
  // also lose this warning.
  expect(await screen.findByText('Ya pagó $8.900: falta subir ese cobro')).toBeVisible();
});
