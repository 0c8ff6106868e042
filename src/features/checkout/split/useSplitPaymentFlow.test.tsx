/*
 * Runs the split payment of a sale from the sheet's hooks down to the orders of a demo server, and
 * checks mainly what was booked there. `share` mounts the hooks and types the parts, `charge` is
 * one press, and `sold` reads the result. In between, tests add faults, cut the network, or let
 * the app die and mount the hooks again. The cart comes to 15,800 unless a test changes it, and
 * Crédito is the one tender that starts with a surcharge, of 500. Faults are added in the order in
 * which requests should meet them.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { Fault } from '#demo/engine/switches';
import { amountPaid, totalsOf } from '#demo/flows/pricing';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import {
  addLine,
  cart,
  endCheckoutShift,
  killOver,
  newOrders,
  queued,
  restartCheckoutShift,
  sendQueued,
  setLine,
  setPrice,
  shift,
  startCheckoutShift,
  switches,
} from '#tests/checkoutShift';
import { payAsColleague } from '#tests/payAsColleague';
import { stumbleAfter } from '#tests/stumbleAfter';
import { takeOnePayment } from '#tests/takeOnePayment';
import { formatCLP } from '@/core/money/money';
import { setToastAdapter } from '@/core/notices/addToast';
import { checkoutApproval } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { flushOffline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { unheardPaymentOf } from '@/domain/sales/payments/unheardPayments';
import { keyValueStore } from '@/platform/keyValueStore';
import { useChargeTotals } from '../charge/useChargeTotals';
import { useEarlierCharge } from '../charge/useEarlierCharge';
import { NO_PROMOTION, type PromotionPreview } from '../charge/usePromotionPreview';
import { useBegunSplit, useBegunTip } from './begunSplit';
import { useSplitPaymentFlow } from './useSplitPaymentFlow';

/**
 * One mock serves the whole file, so its calls are cleared before each test. Otherwise the check
 * that a sale calls it once would count earlier sales too.
 */
const onDone = jest.fn();
beforeEach(() => onDone.mockClear());

/** What the server has of the sales of this test, their payments as [amount, tip]. */
const sold = () =>
  newOrders().map((order) => ({
    status: order.status,
    total: totalsOf(order).total,
    paid: amountPaid(order).toFixed(2),
    payments: order.payments
      .filter(({ status }) => status === 'COMPLETED')
      .map(({ amount, tip }) => [Number(amount), Number(tip)]),
  }));

/**
 * A part without an amount keeps what its line was given when it was added, which is the sum still
 * to be shared out.
 */
type Parts = readonly (readonly [method: string, amount?: string])[];

/** Opens the sheet and shares the sale out; the last part takes what is left. */
async function share(parts: Parts, tip = 0) {
  // The promotion comes in as a prop so that `quote` can change it by rendering again. The total
  // that `useChargeTotals` makes of it is what the flow has to share out.
  const { result, rerender } = renderHook(
    ({ promotion }: { promotion: PromotionPreview }) => {
      const checkout = usePosCheckout();
      const { total, promotion: shown } = useChargeTotals(checkout, promotion);
      useBegunTip(useBegunSplit() !== null, checkout);
      return { checkout, total, shown, flow: useSplitPaymentFlow({ checkout, total, onDone }) };
    },
    { wrapper: shift.wrapper, initialProps: { promotion: NO_PROMOTION } },
  );
  // The surcharges and the tip setting arrive after mounting. Parts typed before that would be
  // computed without the 500 of Crédito.
  await waitFor(() => expect(result.current.checkout.surchargeByMethodId.size).toBe(1));
  await waitFor(() => expect(result.current.checkout.tipsEnabled).toBe(true));
  if (tip > 0) act(() => result.current.checkout.setTip(tip));
  const enter = (parts: Parts) => {
    for (const [index, [method, amount]] of parts.entries()) {
      // The sheet opens with one line, so lines are added from the second part on.
      // `result.current` is read anew at each step because the callbacks hold the lines of their
      // own render: an old one would write over the change made just before.
      if (index > 0) act(() => result.current.flow.addLine());
      const id = result.current.flow.lines[index]?.id ?? '';
      act(() => result.current.flow.setMethod(id, paymentMethodId(method)));
      if (amount) act(() => result.current.flow.setAmount(id, amount));
      // Typed in lower case, so that these tests also cover a code that isn't entered the way the
      // card has it.
      if (method === 'Gift card') {
        act(() => result.current.flow.setGiftCardCode(id, SAMPLE_CARDS.full.toLowerCase()));
      }
    }
  };
  // An empty list types nothing and leaves the lines that the sheet opened with. That is how the
  // tests look at a split that was begun before a restart.
  enter(parts);
  return {
    current: () => result.current,
    enter,
    /** What the service would take off, as the sheet shows it while there is a network. */
    quote: (discount: number | null) =>
      rerender({
        promotion:
          discount === null
            ? NO_PROMOTION
            : { isRead: true, discount, couponValid: discount > 0, loading: false },
      }),
    charge: () => act(() => result.current.flow.confirm()),
  };
}

type Shared = Awaited<ReturnType<typeof share>>;
/**
 * Stands for opening a payment only. Its completion is a request with a path of its own, which
 * tests name where they want that step to fail.
 */
const PAYMENT = { method: 'POST', path: 'pos-orders/*/payments' };

/** The app dies over one of the payments: its parts come back with one that nobody has heard of. */
async function crashOver(split: Shared, fault: { lose: 'request' | 'answer'; after: number }) {
  // `after` is how many payments get through first: with 1, the first part is paid and the second
  // is hit. When the request is lost, the server has never heard of that payment; when the answer
  // is lost, the server has it and the device can't know.
  await killOver({ ...PAYMENT, ...fault }, split.current().flow.confirm);
  return share([]);
}

/**
 * One amount has a thousands dot and one has none, as only the digits of what is typed are kept.
 * Cash is left with 15,800 - 5,000 - 4,000 = 6,800.
 */
const THREE = [['Gift card', '5.000'], ['Crédito', '4000'], ['Efectivo']] as const;
/**
 * The surcharge makes 4,500 of the 4,000 on Crédito and 16,300 of the order. The tip follows these
 * amounts: 5,000 of 16,300 bears 306.7 of the 1,000, booked as 307, and the others get 276 and
 * 417, so that nothing of it is lost to rounding.
 */
const PAID_IN_THREE = [
  {
    status: 'COMPLETED',
    total: '16300.00',
    paid: '16300.00',
    payments: [
      [5000, 307],
      [4500, 276],
      [6800, 417],
    ],
  },
];

// The number is how many such requests are answered before one loses its answer. The first case
// has no path and so no fault, which shows that the expected result is that of an undisturbed
// sale.
it.each([
  ['nothing', '', ''],
  ['the order', 'POST', 'pos-orders'],
  ['the surcharges', 'POST', 'pos-orders/*/payment-surcharge/lines'],
  ['the first payment', 'POST', 'pos-orders/*/payments'],
  ['the second payment', 'POST', 'pos-orders/*/payments', 1],
  ['the second completion', 'POST', 'pos-orders/*/payments/*/complete', 1],
  ['the last completion', 'POST', 'pos-orders/*/payments/*/complete', 2],
] as [string, string, string, number?][])(
  'three tenders pay the sale once when the answer to %s gets lost',
  async (_step, method, path, answered = 0) => {
    const notices: string[] = [];
    setToastAdapter({ add: ({ title }) => String(notices.push(title)) });
    const split = await share(THREE, 1000);
    // An entry that neither loses nor answers anything lets that many requests through. It has to
    // be added before the fault, which then meets the next one.
    if (answered) switches().add({ method, path, times: answered });
    if (path) switches().add({ method, path, lose: 'answer' });
    // At most two presses may fail, and each has to leave a text for the cashier. The text may
    // come from the split or from the checkout underneath, so both are looked at.
    for (let presses = 1; !(await split.charge()); presses++) {
      expect(split.current().flow.error ?? split.current().checkout.error).toBeTruthy();
      expect(presses).toBeLessThan(3);
    }
    expect(sold()).toEqual(PAID_IN_THREE);
    expect(cart().items).toEqual([]);
    expect(onDone).toHaveBeenCalledTimes(1);
    // The notice names everything that was taken: 16,300 with the surcharge, and the tip of 1,000.
    expect(notices.at(-1)).toBe('Cobrado · $17.300');
  },
);

// Each round moves the crash one request further, first with lost requests and then with lost
// answers, until a charge runs to its end without being hit.
it('three tenders pay the sale and its tip once when the app dies over any request', async () => {
  for (const lose of ['request', 'answer'] as const) {
    for (let after = 0; ; after++) {
      await restartCheckoutShift();
      const { flow } = (await share(THREE, 1000)).current();
      const wasKilled = await killOver({ path: 'pos-orders**', lose, after }, flow.confirm);
      // A charge that isn't hit ends the loop, but only from the eleventh round on. Without this
      // check, a fault that no longer matches any request would end the loop at once, and the test
      // would pass without having tried a crash.
      expect(wasKilled || after > 9).toBe(true);
      if (!wasKilled) break;

      // Whoever reads its code can spend the card.
      const onDevice = await keyValueStore.getItem('kova-sent-carts');
      // Upper case, because the code was typed in lower case and would otherwise slip past the
      // comparison. The entry also has to exist, since `toContain` fails on undefined even when
      // negated.
      expect(onDevice?.toUpperCase()).not.toContain(SAMPLE_CARDS.full);
      const split = await share([]);
      const { lines } = split.current().flow;
      // If the app died before any part was sent, the sheet opens with nothing shared out, and the
      // cashier has to enter the parts and the tip again. Once a part was sent, they must come
      // back by themselves.
      if (!lines.some(({ sent }) => sent)) {
        split.enter(THREE);
        act(() => split.current().checkout.setTip(1000));
      }
      if (!(await split.charge())) {
        // The device has forgotten the code of a gift card that had not paid yet.
        expect(split.current().flow.error).toMatch(/Ingresá de nuevo su código/);
        act(() => split.current().flow.setGiftCardCode(lines[0]?.id ?? '', SAMPLE_CARDS.full));
        expect(await split.charge()).toBe(true);
      }
      // The round is part of both sides so that a failure tells which request was hit.
      expect({ lose, after, sold: sold() }).toEqual({ lose, after, sold: PAID_IN_THREE });
    }
  }
});
// Both parts are 7,900 on the same tender, so the second payment looks just like the first. The
// lost one must not be taken for the one that is in, with or without names to tell them apart.
it.each([true, false])(
  'two equal parts are two payments, though one got lost (payments have names: %s)',
  async (hasNames) => {
    shift.demo.settings.paymentsNameTheirOfflineId = hasNames;
    const split = await share([['Débito', '7900'], ['Débito']]);
    // The first payment passes and the request of the second is lost. One press has to make up for
    // it, as the test doesn't press again.
    switches().add({ ...PAYMENT, times: 1 });
    switches().add({ ...PAYMENT, lose: 'request' });
    expect(await split.charge()).toBe(true);
    expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00' }]);
  },
);

// 7.2 percent off 15,800 leaves 14,662.40. The second case splits this into 12,362.40 and the
// 2,300 that are all the small card holds.
it.each([
  ['one', [SAMPLE_CARDS.full], [14_662.4]],
  ['two, the last of them used up', [SAMPLE_CARDS.full, SAMPLE_CARDS.small], [12_362.4, 2300]],
])('gift cards alone pay an order to its last centavo: %s', async (_case, codes, paid) => {
  shift.demo.settings.ordersHaveCentavos = true;
  cart().setDiscount({ mode: 'PERCENT', value: 7.2, reason: null });
  // The amounts are typed in whole pesos, because the field keeps digits only: "14662.4" would
  // become 146624. The 40 centavos must then be found by the flow itself.
  const split = await share(
    codes.map((_, index) => ['Gift card', String(Math.floor(paid[index] ?? 0))]),
  );
  // `share` has given the same code to every gift card, so each line gets its own here.
  for (const [index, { id }] of split.current().flow.lines.entries()) {
    act(() => split.current().flow.setGiftCardCode(id, codes[index] ?? ''));
  }
  // With this balance known, the small card has no room beyond its 2,300, and the 40 centavos go
  // to the other card. In the first case no line has this code.
  act(() => split.current().flow.noteBalance(SAMPLE_CARDS.small, 2300));
  expect(await split.charge()).toBe(true);
  const payments = paid.map((amount) => [amount, 0]);
  expect(sold()).toMatchObject([{ status: 'COMPLETED', payments }]);
});

it.each(['Gift card', 'Crédito'])(
  'after %s is refused the paid part stays, and cash pays the rest',
  async (refused) => {
    const split = await share([['Débito', '5000'], [refused]]);
    const [, card] = split.current().flow.lines;
    // The spent card is refused by the server itself. On a Crédito line the code stands for
    // nothing, so that case needs the fault added below.
    act(() => split.current().flow.setGiftCardCode(card?.id ?? '', SAMPLE_CARDS.spent));
    const path = 'pos-orders/*/payments';
    switches().add({ method: 'POST', path, times: 1 });
    if (refused === 'Crédito') switches().add({ method: 'POST', path, answer: { status: 400 } });
    expect(await split.charge()).toBe(false);
    // The paid part stays as it is, while the refused one is no longer marked as sent. That is
    // what lets its tender be changed.
    expect(split.current().flow.lines).toMatchObject([{ isPaid: true }, { sent: undefined }]);
    expect(split.current().flow.error).toBeTruthy();
    act(() => split.current().flow.setMethod(card?.id ?? '', paymentMethodId('Efectivo')));
    // Changing a part clears the error, since the text was about a tender that isn't on the screen
    // any more.
    expect(split.current().flow.error).toBeNull();
    expect(await split.charge()).toBe(true);
    expect(sold()).toMatchObject([
      {
        status: 'COMPLETED',
        payments: [
          [5000, 0],
          [10_800, 0],
        ],
      },
    ]);
  },
);

// Here the gift card is refused only when its payment is completed, and a payment that was merely
// begun already counts against the order. A smaller part therefore doesn't fit into the same
// order: the sale goes on only if that order can be cancelled.
it.each([true, false])(
  'a gift card that refuses its part at the end leaves no room for less (cancelled: %s)',
  async (isCancelled) => {
    Object.assign(shift.demo.settings, { giftCardsPayAtOnce: false, begunPaymentsCount: true });
    // Nobody can tell before what is left on it.
    switches().add({ path: 'gift-cards/*', answer: { status: 403 } });
    const split = await share([['Gift card', '5000'], ['Efectivo']]);
    const [card, rest] = split.current().flow.lines;
    act(() => split.current().flow.setGiftCardCode(card?.id ?? '', SAMPLE_CARDS.small));
    expect(await split.charge()).toBe(false);
    if (!isCancelled) {
      switches().add({ method: 'POST', path: 'pos-orders/*/cancel', answer: { status: 403 } });
    }
    // The parts now match what the card holds: 2,300 + 13,500 = 15,800.
    act(() => split.current().flow.setAmount(card?.id ?? '', '2300'));
    act(() => split.current().flow.setAmount(rest?.id ?? '', '13500'));
    const isPaid = await split.charge();
    expect(isPaid).toBe(isCancelled);
    // The first order is left without money in both cases. After a cancellation, the same press
    // has made a second order and paid that one in full.
    expect(sold()[0]).toMatchObject({ paid: '0.00' });
    if (isCancelled) expect(sold()[1]).toMatchObject({ status: 'COMPLETED', paid: '15800.00' });
    else expect(split.current().flow.error).toMatch(/Anulá esta orden y vendé lo mismo en una/);
  },
);

// The card has exactly its 2,300, but its share of the tip would come on top. The refusal tells
// the balance, `explain` keeps it, and from the next press on the debit card bears the whole
// 1,000.
it('leaves the tip to the others once a gift card was refused that has just its part left', async () => {
  const split = await share([['Gift card', '2300'], ['Débito']], 1000);
  const [card] = split.current().flow.lines;
  act(() => split.current().flow.setGiftCardCode(card?.id ?? '', SAMPLE_CARDS.small));
  expect(await split.charge()).toBe(false);
  expect(split.current().flow.error).toMatch(/Le quedan \$2\.300, que no alcanzan para la propina/);
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([
    {
      payments: [
        [2300, 0],
        [13_500, 1000],
      ],
    },
  ]);
});

// The first press pays the 5,000 in cash and fails at the card. What is discounted later can only
// come off the unpaid part.
it.each([true, false])(
  'a discount given once a part is paid is taken off the rest (network: %s)',
  async (isUp) => {
    const split = await share([['Efectivo', '5000'], ['Crédito']]);
    takeOnePayment(switches(), 400);
    expect(await split.charge()).toBe(false);
    // Two discounts in a row, each with a render of its own. The second replaces the first, so
    // 1,000 is taken off and not 1,500, and the card's part has to be worked out from 10,800 again
    // and not from an amount already lowered.
    for (const value of [500, 1000]) {
      act(() => cart().setDiscount({ mode: 'FIXED', value, reason: 'Atraso' }));
    }
    const [, card] = split.current().flow.lines;
    act(() => split.current().flow.setMethod(card?.id ?? '', paymentMethodId('Débito')));
    // `totals.paid` adds up the amounts of all lines, sent or not: 5,000 + 9,800. What is still to
    // be taken shows in `toCharge`, without the cash that is in. Débito has no surcharge, so it is
    // just the 9,800.
    expect(split.current().flow).toMatchObject({
      lines: [{ amount: '5000' }, { amount: '9800' }],
      totals: { paid: 14_800 },
      toCharge: 9800,
    });
    setLine(isUp);
    expect(await split.charge()).toBe(true);
    await sendQueued();
    const payments = [
      [5000, 0],
      [9800, 0],
    ];
    expect(sold()).toEqual([
      { status: 'COMPLETED', total: '14800.00', paid: '14800.00', payments },
    ]);
  },
);

// The coupon takes 1,580 off and the points take 1,000, which leaves 13,220 of 15,800. The tests
// then take the service's quote away and expect the same total, because the order already has
// these benefits.
describe('what an order has taken off stays on the screen', () => {
  async function enterBenefits() {
    const split = await share([]);
    const intent = { kind: 'POINTS', points: 100 } as const;
    act(() => {
      split.current().checkout.setCouponCode('BOLDO10');
      split.current().checkout.setLoyaltyIdentifier(SAMPLE_MEMBER);
      split.current().checkout.setLoyaltyDraft({ intent, credit: 1000 });
    });
    split.quote(1580);
    return split;
  }

  it('when it is half paid, also after a restart without the service', async () => {
    const shared = await enterBenefits();
    shared.enter([['Débito', '5000'], ['Efectivo']]);
    // The 5,000 are in when the app dies over the cash. The new sheet starts with `NO_PROMOTION`,
    // so the 13,220 can't come from a quote, and 8,220 of it is still to be paid.
    const split = await crashOver(shared, { lose: 'request', after: 1 });
    expect(split.current()).toMatchObject({
      total: 13_220,
      flow: { toCharge: 8220, totals: { remaining: 0 } },
    });
    // Taking the coupon out of a half paid order isn't accepted. The press puts it back and says
    // so before it takes more money, and the next press pays the rest.
    act(() => split.current().checkout.setCouponCode(''));
    expect(await split.charge()).toBe(false);
    expect(split.current().checkout.error).toMatch(
      /aplicados el cupón y el canje, y los volvimos a poner/,
    );
    expect(await split.charge()).toBe(true);
    expect(sold()).toMatchObject([{ status: 'COMPLETED', total: '13220.00', paid: '13220.00' }]);
  });

  it('when its gift card had no answer', async () => {
    const whole = await enterBenefits();
    act(() => whole.current().checkout.selectMethod(paymentMethodId('Gift card')));
    act(() => whole.current().checkout.setGiftCardCode(SAMPLE_CARDS.full));
    switches().add({ ...PAYMENT, lose: 'answer' });
    // The payment itself reaches the server, but whatever asks about it afterwards gets lost too.
    // So the device is left not knowing whether the card has paid.
    switches().add({ path: 'pos-orders/*/payments**', times: 99, lose: 'request' });
    const payment = { amount: 13_220, surcharge: 0, cash: 0 };
    expect(await act(() => whole.current().checkout.checkout(payment))).toBe(false);
    whole.quote(null);
    expect(whole.current().total).toBe(13_220);
  });

  it('when a card is refused, and the order itself has used the coupon up', async () => {
    const whole = await enterBenefits();
    act(() => whole.current().checkout.selectMethod(paymentMethodId('Débito')));
    switches().add({ ...PAYMENT, answer: { status: 400 } });
    const payment = { amount: 13_220, surcharge: 0, cash: 0 };
    expect(await act(() => whole.current().checkout.checkout(payment))).toBe(false);
    // The service now gives nothing for the coupon, as the begun order holds it. The sheet must
    // still show it as valid, with the total of that order.
    whole.quote(0);
    expect(whole.current()).toMatchObject({ total: 13_220, shown: { couponValid: true } });
    // The next order gets it back from this one.
    addLine('Arroz graneado', '2500.00');
    expect(whole.current().shown.couponValid).toBeUndefined();
  });
});

// The declined payment stays open on the server and counts there. Changing the line to cash
// doesn't take it away, so the second press reports it as a part of its own, and the third one
// finishes it as it was begun.
it.each([
  ['Débito', 0],
  ['Crédito', 500],
])(
  'a card (%s) that was declined leaves no room to the others where it counts, and is finished as it was begun',
  async (card, surcharge) => {
    shift.demo.settings.begunPaymentsCount = true;
    const split = await share([[card, '5000'], ['Transferencia']], 1000);
    switches().add({
      method: 'POST',
      path: 'pos-orders/*/payments/*/complete',
      answer: { status: 422 },
    });
    expect(await split.charge()).toBe(false);
    const { flow } = split.current();
    act(() => flow.setMethod(flow.lines[0]?.id ?? '', paymentMethodId('Efectivo')));
    expect(await split.charge()).toBe(false);
    expect(split.current().flow.error).toMatch(/que quedó a medias.*ya figura como una parte/);
    expect(await split.charge()).toBe(true);
    const [{ total = '', paid = '', payments = [] } = {}] = sold();
    expect(paid).toBe(total);
    // The card keeps its 5,000 and its surcharge, the changed line pays another 5,000 in cash, and
    // the transfer is left with 5,800 in both cases, as the surcharge is in the total too.
    const rest = Number(total) - 10_000 - surcharge;
    expect(payments.map(([amount]) => amount)).toEqual([5000 + surcharge, 5000, rest]);
    // Checked as a sum only: however the parts share it after the change, the tip is booked once.
    expect(payments.reduce((sum, [, tip = 0]) => sum + tip, 0)).toBe(1000);
  },
);

// The debit card was sent for 10,800. After the coupon only 14,220 - 5,000 = 9,220 is left, so
// repeating the payment as it was sent would take too much. One press shows the new total, the
// next finds that the card's payment isn't in, and only the third charges.
it('a card without an answer is not charged for more than is left', async () => {
  const shared = await share([['Efectivo', '5000'], ['Débito']]);
  const split = await crashOver(shared, { lose: 'answer', after: 1 });
  expect(split.current().flow.lines).toMatchObject([{}, { sent: { amount: 10_800 } }]);
  act(() => split.current().checkout.setCouponCode('BOLDO10'));
  expect(await split.charge()).toBe(false);
  expect(split.current().checkout.error).toMatch(/^El total quedó en \$14\.220/);
  expect(await split.charge()).toBe(false);
  expect(split.current().flow.error).toMatch(/no entró. Revisá lo que paga cada parte/);
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([{ status: 'COMPLETED', total: '14220.00', paid: '14220.00' }]);
});

it.each([
  ['is in', true, /^Un cobro anterior sí entró/],
  ['may be in, without network', false, /^Hubo otro cobro sin respuesta/],
])('nobody pays a part by another tender while its first payment %s', async (_case, isUp, told) => {
  const shared = await share([['Débito', '5000'], ['Efectivo']]);
  const completion = { method: 'POST', path: 'pos-orders/*/payments/*/complete' };
  // The completion arrives and its answer doesn't, so the first part is paid without the device
  // knowing. With a network the app can find out; without one it can only warn.
  await killOver({ ...completion, lose: 'answer' }, shared.current().flow.confirm);
  const split = await share([]);
  const [first] = split.current().flow.lines;
  act(() => split.current().flow.setMethod(first?.id ?? '', paymentMethodId('Efectivo')));
  setLine(isUp);
  expect(await split.charge()).toBe(false);
  const { flow, checkout } = split.current();
  expect(flow.error ?? checkout.error).toMatch(told);
  if (!isUp) return;
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00' }]);
});

// Nothing of the split has arrived, but the device still remembers a part without an answer. The
// added dish makes this a different cart, and the warning has to survive that change.
it('a cart that has changed since one of its parts had no answer is not charged whole without a warning', async () => {
  await crashOver(await share([['Débito', '5000'], ['Efectivo']]), { lose: 'request', after: 0 });
  addLine('Espresso', '1990.00');
  const { result } = renderHook(() => useEarlierCharge(usePosCheckout()), shift);
  expect(result.current).toBe('unansweredBeforeChange');
});

it('whoever charges a cart that was saved hears of the guest whose part had no answer', async () => {
  const shared = await share([['Débito', '5000'], ['Efectivo']]);
  const split = await crashOver(shared, { lose: 'request', after: 0 });
  expect(await act(() => split.current().checkout.openTab())).toBe(true);
  // The payment is looked up by the order, since whoever opens the saved order later may not have
  // this cart on the screen.
  expect(unheardPaymentOf(newOrders()[0]?.id ?? '')).toMatchObject({ amount: 5000 });
});

// The crash leaves either none or one of our parts on the server, and then the colleague's payment
// is added straight to the order. 3,000 leaves 12,800 of the total; 10,800 pays all that our first
// part had left.
it.each([
  ['the rest of it', false, 10_800],
  ['a part of it, before our first one', true, 3000],
  ['a part of it, after our first one', false, 3000],
])('a colleague charges %s meanwhile', async (_case, isEarly, amount) => {
  const shared = await share([['Efectivo', '5000'], ['Débito']]);
  const split = await crashOver(shared, { lose: 'request', after: isEarly ? 0 : 1 });
  const [order] = newOrders();
  if (!order) throw new Error('no order');
  payAsColleague(order, 'Débito', amount);
  const isPaid = amount === 10_800;
  // The payment was written into the demo's data by hand, so the order has to be closed by hand as
  // well.
  if (isPaid) order.status = 'COMPLETED';
  expect(await split.charge()).toBe(false);
  const { flow, checkout } = split.current();
  expect(flow.error ?? checkout.error).toMatch(
    isPaid ? /ya figura pagada: no recibas otro pago/ : /El total quedó en \$12\.800/,
  );
  // 12,800 is to be paid if none of our parts is in, and 7,800 if the 5,000 are. When the
  // colleague has paid everything, the next press ends the sale without another payment.
  if (!isPaid) expect(flow.toCharge).toBe(isEarly ? 12_800 : 7800);
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00' }]);
});

// The copied item doubles the order to 31,600. The parts still cover 15,800, so the other 15,800
// has to show as not yet shared out. A higher total on the server must not be mistaken for a
// surcharge, which would spread it over the parts unasked.
it('a dish that a colleague adds to a half paid order is shared out, and no surcharge', async () => {
  const shared = await share([['Efectivo', '5000'], ['Débito']]);
  const split = await crashOver(shared, { lose: 'request', after: 1 });
  const [order] = newOrders();
  const [dish] = order?.items ?? [];
  if (!order || !dish) throw new Error('no order');
  order.items.push({ ...dish, id: 'one more' });
  expect(await split.charge()).toBe(false);
  expect(split.current()).toMatchObject({
    total: 31_600,
    checkout: { error: expect.stringMatching(/^El total quedó en \$31\.600/) },
    flow: { totals: { surcharge: 0, remaining: 15_800 } },
  });
});

it.each([
  ['some', 3000, 'PARTIALLY_REFUNDED'],
  ['all', 5000, 'REFUNDED'],
] as const)(
  '%s of what a part had paid is owed again, and charged with the others',
  async (...what) => {
    const [, back, status] = what;
    const split = await share([['Efectivo', '5000'], ['Débito']]);
    takeOnePayment(switches(), 422);
    expect(await split.charge()).toBe(false);
    switches().clear();
    const [cash] = newOrders()[0]?.payments ?? [];
    if (!cash) throw new Error('nothing paid');
    // The refund is written into the order behind the app's back. `dueAgain` is what the guest
    // owes once more because of it.
    Object.assign(cash, { status, dueAgain: back.toFixed(2) });
    expect(await split.charge()).toBe(false);
    const total = 15_800 + back;
    expect(split.current()).toMatchObject({
      total,
      checkout: { error: expect.stringContaining(`Con ${formatCLP(back)} devueltos`) },
      flow: { totals: { remaining: back } },
    });
    const { lines, setAmount } = split.current().flow;
    // What was given back is added to the second part. With 3,000 returned, the total to share out
    // is 18,800 and the card pays 13,800; with 5,000 returned, it pays 15,800.
    act(() => setAmount(lines[1]?.id ?? '', String(total - 5000)));
    const notices: string[] = [];
    setToastAdapter({ add: ({ title }) => String(notices.push(title)) });
    expect(await split.charge()).toBe(true);
    // `sold` lists completed payments only, so the refunded cash is missing here. The notice still
    // names the 15,800 of the sale, without the sum that went back and forth.
    expect(sold()).toMatchObject([{ status: 'COMPLETED', payments: [[total - 5000, 0]] }]);
    expect(notices).toEqual(['Cobrado · $15.800']);
  },
);

// Note and points are changed after the first part was paid. The order keeps what it had, so the
// press stops, puts the old note back and drops the credit. Only the press after that takes money.
it('a half paid order keeps its customer and note, and says so', async () => {
  const split = await share([['Efectivo', '5000'], ['Débito']]);
  cart().updateNotes('Sin maní');
  takeOnePayment(switches(), 400);
  expect(await split.charge()).toBe(false);
  act(() => {
    cart().updateNotes('Con maní');
    split.current().checkout.setLoyaltyIdentifier('paula.tapia@correo.test');
    const intent = { kind: 'POINTS', points: 100 } as const;
    split.current().checkout.setLoyaltyDraft({ intent, credit: 1000 });
  });
  expect(await split.charge()).toBe(false);
  expect(split.current().checkout.loyaltyCredit).toBe(0);
  expect(split.current().checkout.error).toMatch(/parte pagada.* sin el canje de puntos/);
  expect(cart().notes).toBe('Sin maní');
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00' }]);
});

// The whole sale was charged to a card whose answer got lost, and then the cashier shares it out
// offline. Nobody can look the card up now, so the first press asks and the second goes on.
it.each([
  ['the sale', false, /^Hubo otro cobro sin respuesta/, /ya tiene otro cobro/],
  [
    'what was in the cart before',
    true,
    /^Antes de cambiar el carrito/,
    /el cobro anterior sí entró/,
  ],
])(
  'a card that may have paid %s is asked for before it is shared out without network',
  async (_what, hasChanged, question, told) => {
    const toasts: string[] = [];
    setToastAdapter({ add: ({ title }) => String(toasts.push(title)) });
    const whole = await share([]);
    act(() => whole.current().checkout.selectMethod(paymentMethodId('Débito')));
    const completion = { method: 'POST', path: 'pos-orders/*/payments/*/complete' };
    const payment = { amount: 15_800, surcharge: 0, cash: 0 };
    const charge = () => whole.current().checkout.checkout(payment);
    await killOver({ ...completion, lose: 'answer' }, charge);
    const split = await share([['Efectivo', '5000'], ['Débito']]);
    setLine(false);
    if (hasChanged) {
      addLine('Arroz graneado', '2500.00');
      // The dish makes it 18,300, and the second part is raised to 13,300 so that the parts still
      // add up.
      act(() => split.current().flow.setAmount(split.current().flow.lines[1]?.id ?? '', '13300'));
    }
    expect(await split.charge()).toBe(false);
    expect(split.current().checkout.error).toMatch(question);
    expect(await split.charge()).toBe(true);
    setLine(true);
    await flushOffline();
    const problems = (await queued()).map(({ error }) => error);
    // Once the network is back, the earlier payment comes to light. It may be told in a notice or
    // as the error of a queued entry, and either will do.
    expect([...toasts, ...problems]).toContainEqual(expect.stringMatching(told));
  },
);

// The paid part has taken 317 of the tip. With the tip set to 0 the split still counts those 317,
// on both sides: 15,800 + 317 - 5,317 = 10,800. Without them the rest would come out 317 too low.
it('the tip of a paid part stays when the others take theirs back', async () => {
  const split = await share([['Débito', '5000'], ['Efectivo']], 1000);
  takeOnePayment(switches(), 400);
  expect(await split.charge()).toBe(false);
  act(() => split.current().checkout.setTip(0));
  expect(split.current().flow.toCharge).toBe(10_800);
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([
    {
      payments: [
        [5000, 317],
        [10_800, 0],
      ],
    },
  ]);
});

it('the tip that was agreed on outlives the app when the rest was shared out anew', async () => {
  const split = await share([['Débito', '5000'], ['Efectivo']], 1000);
  takeOnePayment(switches(), 400);
  expect(await split.charge()).toBe(false);
  const [, rest] = split.current().flow.lines;
  act(() => split.current().flow.setMethod(rest?.id ?? '', paymentMethodId('Débito')));
  // Dies over the first request of this press, so what was agreed can come only from the device.
  // The new sheet gets no tip typed, and yet the rest must bear 1,000 - 317 = 683.
  const again = { path: 'pos-orders**', lose: 'request', after: 0 } as const;
  expect(await killOver(again, split.current().flow.confirm)).toBe(true);
  expect(await (await share([])).charge()).toBe(true);
  expect(sold()).toMatchObject([
    {
      payments: [
        [5000, 317],
        [10_800, 683],
      ],
    },
  ]);
});

// Crédito has paid 4,000 and its surcharge of 500. Saving the order must keep the 500 in its total
// too, or the guest's next payment would come out that much too small.
it.each([true, false])(
  'saved half paid, an order keeps its surcharge (network: %s)',
  async (isUp) => {
    const split = await share([['Crédito', '4000'], ['Efectivo']]);
    takeOnePayment(switches(), 400);
    expect(await split.charge()).toBe(false);
    setLine(isUp);
    expect(await act(() => split.current().checkout.openTab())).toBe(true);
    await sendQueued();
    expect(sold()).toMatchObject([{ total: '16300.00', paid: '4500.00' }]);
  },
);

it.each([
  ['a dearer dish', '10000.00', 20_000],
  ['a cheaper dish', '5000.00', 10_000],
])('%s has to be shared out before anybody pays', async (_case, price, total) => {
  const split = await share([['Débito', '5000'], ['Efectivo']], 1000);
  // Changes the price on the server only, while the cart keeps its own. The difference shows at
  // the press, before any payment is made.
  setPrice('Barros Luco', price);
  expect(await split.charge()).toBe(false);
  expect(split.current().checkout.error).toBe(
    `El total quedó en ${formatCLP(total)}. En pantalla eran $15.800: revisalo y volvé a cobrar.`,
  );
  expect(sold()).toMatchObject([{ payments: [] }]);
  // Already counts the new total, although the parts still add up to the old one. The cashier has
  // to bring the cash in line before the next press can pay.
  expect(split.current().flow.toCharge).toBe(total + 1000);
  const [, cash] = split.current().flow.lines;
  act(() => split.current().flow.setAmount(cash?.id ?? '', String(total - 5000)));
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: `${total}.00` }]);
});

it('shows what each part is charged, also once the service has refused a surcharge', async () => {
  const split = await share(THREE, 1000);
  const charges = () => [...split.current().flow.charges.values()];
  // Amount, surcharge and tip of each part: 5,000 + 307, then 4,000 + 500 + 276, then 6,800 + 417.
  // Together they are the 17,300 of the button.
  expect(charges()).toEqual([5307, 4776, 7217]);
  const path = 'pos-orders/*/payment-surcharge/lines';
  switches().add({ method: 'POST', path, times: 9, answer: { status: 400 } });
  expect(await split.charge()).toBe(false);
  expect(split.current().flow.error).toMatch(
    /^El total quedó en \$16\.800. En pantalla eran \$17\.300/,
  );
  // Read after the refusal, when the 500 are gone and the tip is shared out anew. The next press
  // has to book exactly these sums.
  const shown = charges();
  expect(await split.charge()).toBe(true);
  const booked = sold()[0]?.payments.map(([amount = 0, tip = 0]) => amount + tip);
  expect(booked).toEqual(shown);
});

/** Of the cards of this branch, in percent. */
function setSurcharge(method: string, surchargeValue: string) {
  // Writes into the server's data and leaves other branches alone. An app that has loaded its
  // surcharges before doesn't hear of it until it asks the server.
  for (const row of shift.demo.state.branchPaymentMethods.values()) {
    if (row.locationId !== BRANCHES.center || row.posPaymentMethodId !== paymentMethodId(method)) {
      continue;
    }
    Object.assign(row, { surchargeEnabled: true, surchargeMode: 'PERCENT', surchargeValue });
  }
}

it.each([true, false])(
  'a percentage on each of several parts is one sum on the button, in the order and in its payments (network: %s)',
  async (isUp) => {
    // 2.95 percent of 5,271 is 155.49 and of the remaining 5,258 it is 155.11, so the parts bear
    // 155 each, 465 in all. Computed on the whole 15,800 it would be 466, and the order would
    // differ from its payments by a peso.
    setSurcharge('Crédito', '2.95');
    const split = await share([['Crédito', '5271'], ['Crédito', '5271'], ['Crédito']], 1000);
    const { toCharge, charges } = split.current().flow;
    expect(toCharge).toBe(15_800 + 155 + 155 + 155 + 1000);
    setLine(isUp);
    expect([await split.charge(), split.current().flow.error]).toEqual([true, null]);
    await sendQueued();
    const [order] = sold();
    expect(order).toMatchObject({ total: '16265.00', paid: '16265.00' });
    expect(order?.payments.map(([amount = 0, tip = 0]) => amount + tip)).toEqual([
      ...charges.values(),
    ]);
  },
);

it('a surcharge that the office has just switched on shows in the part that bears it', async () => {
  const split = await share([['Crédito', '5000'], ['Débito']]);
  // Set after the sheet has read its surcharges. The server adds 3 percent of 10,800, which is
  // 324, to the second part, and the total becomes 15,800 + 500 + 324 = 16,624.
  setSurcharge('Débito', '3.00');
  expect(await split.charge()).toBe(false);
  expect(split.current().flow.error).toMatch(/^El total quedó en \$16\.624/);
  // The new surcharge must go to the part that causes it. Crédito stays at 5,500, and Débito rises
  // from 10,800 to 11,124.
  expect([...split.current().flow.charges.values()]).toEqual([5500, 11_124]);
  expect(await split.charge()).toBe(true);
  expect(sold()).toMatchObject([
    {
      payments: [
        [5500, 0],
        [11_124, 0],
      ],
    },
  ]);
});

it.each([
  ['to the cent', 'Efectivo', 'Débito', '2963.70', 1963.7],
  // Or the debit card would give half a peso more than it was charged, and the gift card less.
  ['as they were paid, where the service rounds them', 'Débito', 'Gift card', '2964.00', 1964],
])(
  'weighed goods are paid in whole pesos, and booked %s',
  async (_how, first, last, price, rest) => {
    cart().clearOrder();
    // In the second case the cart has 2963.50 and the server 2964.00, so the two differ by the
    // rounding alone. In the first case there is nothing to replace, and both have 2963.70. Either
    // way the sheet shares out 2,964.
    addLine('Barros Luco', price.replace('4.00', '3.50'));
    setPrice('Barros Luco', price);
    const split = await share([[first, '1000'], [last]]);
    expect(split.current().flow.lines.map(({ amount }) => amount)).toEqual(['1000', '1964']);
    expect(await split.charge()).toBe(true);
    const payments = [
      [1000, 0],
      [rest, 0],
    ];
    expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: price, payments }]);
  },
);

// This cashier may not give half off alone, so the press stops and asks for approval. The discount
// leaves 7,900, shared into 5,000 and 2,900.
it("a manager's PIN goes on with the parts as they were", async () => {
  await endCheckoutShift();
  await startCheckoutShift('caja@boldo.test');
  cart().setDiscount({ mode: 'PERCENT', value: 50, reason: 'Atraso' });
  const split = await share([['Débito', '5000'], ['Efectivo']]);
  expect(await split.charge()).toBe(false);
  expect(split.current().checkout.approvalAsker).toBe('split');
  // The approval carries on with the press that was stopped: the sale is paid without charging
  // again.
  expect(await act(() => checkoutApproval.submitPin('8642'))).toBe(true);
  const payments = [
    [5000, 0],
    [2900, 0],
  ];
  expect(sold()).toMatchObject([{ status: 'COMPLETED', payments }]);
});

describe('without network', () => {
  it('the parts are queued, also those of a sale that began with it', async () => {
    const parts = [['Débito', '5000'], ['Crédito', '4000'], ['Efectivo']] as const;
    // The second payment is on the server, but its answer was lost. Queued after that, it must not
    // be booked twice: the order ends with three payments and not four.
    const split = await crashOver(await share(parts, 1000), { lose: 'answer', after: 1 });
    setLine(false);
    expect(await split.charge()).toBe(true);
    await sendQueued();
    expect(sold()).toMatchObject([{ status: 'COMPLETED', total: '16300.00', paid: '16300.00' }]);
    expect(sold()[0]?.payments).toHaveLength(3);
  });

  it('the parts are queued at the same press, also when the service stumbles as it is to tell what is due', async () => {
    const split = await share([['Débito', '5000'], ['Efectivo']]);
    // Reading the order fails for good, while other requests still work. One press has to be
    // enough, and the sale goes to the queue without an error on the screen.
    const read = { method: 'GET', path: 'pos-orders/*', times: Number.POSITIVE_INFINITY };
    switches().add({ ...read, answer: { status: 500 } });
    expect([await split.charge(), split.current().flow.error]).toEqual([true, null]);
    switches().clear();
    await sendQueued();
    expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00' }]);
  });

  it('its papers, which the device keeps, name no code of a gift card that has paid a part', async () => {
    const split = await share([['Gift card', '5000'], ['Débito']]);
    takeOnePayment(switches(), 400);
    expect(await split.charge()).toBe(false);
    setLine(false);
    expect(await split.charge()).toBe(true);
    // Searched as text, so that the code is found wherever in the papers it might stand. The
    // tender has to be there, as the paper must say how the part was paid.
    const papers = JSON.stringify(split.current().checkout.lastSale);
    expect(papers).toContain(paymentMethodId('Gift card'));
    expect(papers).not.toContain(SAMPLE_CARDS.full);
  });

  it('cash that takes the place of a card pays no surcharge, also once a part is paid', async () => {
    const split = await share([['Débito', '5000'], ['Crédito']]);
    takeOnePayment(switches(), 400);
    expect(await split.charge()).toBe(false);
    const [, card] = split.current().flow.lines;
    act(() => split.current().flow.setMethod(card?.id ?? '', paymentMethodId('Efectivo')));
    // With Crédito it was 11,300. The surcharge belongs to the unpaid line and goes away with its
    // tender.
    expect(split.current().flow.toCharge).toBe(10_800);
    setLine(false);
    expect(await split.charge()).toBe(true);
    await sendQueued();
    const payments = [
      [5000, 0],
      [10_800, 0],
    ];
    expect(sold()).toEqual([
      { status: 'COMPLETED', total: '15800.00', paid: '15800.00', payments },
    ]);
  });

  it('a card that was refused pays what it is left with, and not what was begun', async () => {
    const split = await share([['Efectivo', '5000'], ['Débito']]);
    const completion = { method: 'POST', path: 'pos-orders/*/payments/*/complete' };
    switches().add({ ...completion });
    // The payment of 10,800 was opened, and only its completion is refused. The card now pays
    // 6,000 and cash the 4,800 that are left, so the begun amount must not be sent again.
    switches().add({ ...completion, answer: { status: 400 } });
    expect(await split.charge()).toBe(false);
    const [, card] = split.current().flow.lines;
    act(() => split.current().flow.setAmount(card?.id ?? '', '6000'));
    act(() => split.current().flow.addLine());
    const rest = split.current().flow.lines[2]?.id ?? '';
    act(() => split.current().flow.setMethod(rest, paymentMethodId('Efectivo')));
    setLine(false);
    expect(await split.charge()).toBe(true);
    await sendQueued();
    const payments = [5000, 6000, 4800].map((amount) => [amount, 0]);
    expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00', payments }]);
  });

  it('the surcharge of a card that was not used is not shared out, also after a coupon', async () => {
    const split = await share([['Crédito', '5000'], ['Efectivo']]);
    switches().add({ path: 'pos-orders/*/payments', answer: { status: 400 } });
    expect(await split.charge()).toBe(false);
    act(() => split.current().checkout.setCouponCode('BOLDO10'));
    expect(await split.charge()).toBe(false);
    // 14,220 after the coupon, and still the 500 of Crédito, as that line hasn't been changed yet.
    // Changing it to Débito takes the 500 away, and they must not end up in the other part.
    expect(split.current().checkout.error).toMatch(/^El total quedó en \$14\.720/);
    const [card] = split.current().flow.lines;
    act(() => split.current().flow.setMethod(card?.id ?? '', paymentMethodId('Débito')));
    expect(split.current().flow.toCharge).toBe(14_220);
    setLine(false);
    expect(await split.charge()).toBe(true);
    await sendQueued();
    expect(sold()).toMatchObject([{ status: 'COMPLETED', total: '14220.00', paid: '14220.00' }]);
  });

  it('a coupon that was taken once a part was paid shows before the rest is paid', async () => {
    const split = await share([['Efectivo', '5000'], ['Crédito']]);
    const payment = { method: 'POST', path: 'pos-orders/*/payments' };
    switches().add({ ...payment, times: 1 });
    switches().add({ ...payment, times: 2, answer: { status: 400 } });
    expect(await split.charge()).toBe(false);
    act(() => split.current().checkout.setCouponCode('BOLDO10'));
    split.quote(1580);
    expect(await split.charge()).toBe(false);
    setLine(false);
    // The quote is gone and so is the network, but the order has taken the coupon. So 14,220 -
    // 5,000 = 9,220 stays due, and not 10,800.
    split.quote(0);
    const [, card] = split.current().flow.lines;
    act(() => split.current().flow.setMethod(card?.id ?? '', paymentMethodId('Débito')));
    expect(split.current().flow.toCharge).toBe(9220);
    expect(await split.charge()).toBe(true);
    await sendQueued();
    expect(sold()).toMatchObject([{ status: 'COMPLETED', total: '14220.00', paid: '14220.00' }]);
  });

  it('what was paid before the cart changed is told before more is taken', async () => {
    // A tip of 316 gives the cash part 5,000 / 15,800 of it, exactly 100. Those 5,100 are what the
    // message asks the cashier to give back.
    const shared = await share([['Efectivo', '5000'], ['Débito']], 316);
    const split = await crashOver(shared, { lose: 'request', after: 1 });
    setLine(false);
    act(() => addLine('Espresso', '1990.00'));
    const { total } = split.current();
    act(() => split.current().checkout.setAmountReceived('20000'));
    // Charges the changed cart whole and in cash, past the split. The money that the earlier parts
    // brought in has to stop this as well.
    const charge = () =>
      split.current().checkout.checkout({ amount: total, surcharge: 0, cash: total });
    expect(await act(charge)).toBe(false);
    expect(split.current().checkout.error).toMatch(/se pagaron \$5\.100\. Devolvelos/);
  });

  // Both parts are typed as 9,000, more than there is to pay. Cash is booked with the 6,800 that
  // are left of 15,800, and the tip is shared by 9,500 and 6,800, the sums that are really booked.
  it('what the button says is booked', async () => {
    const split = await share(
      [
        ['Crédito', '9000'],
        ['Efectivo', '9000'],
      ],
      1000,
    );
    const { toCharge } = split.current().flow;
    setLine(false);
    expect(await split.charge()).toBe(true);
    await sendQueued();
    expect(sold()).toEqual([
      {
        status: 'COMPLETED',
        total: '16300.00',
        paid: '16300.00',
        payments: [
          [9500, 583],
          [6800, 417],
        ],
      },
    ]);
    expect(toCharge).toBe(16_300 + 1000);
  });

  it('no surcharge is booked that the service has refused', async () => {
    const split = await share([['Crédito', '9000'], ['Efectivo']]);
    const path = 'pos-orders/*/payment-surcharge/lines';
    switches().add({ method: 'POST', path, times: 9, answer: { status: 400 } });
    expect(await split.charge()).toBe(false);
    // The refusal has to outlast the network: offline, the surcharge known to the app would
    // otherwise come back, and the guest would pay 500 that the order doesn't have.
    expect(split.current().flow.toCharge).toBe(15_800);
    setLine(false);
    expect(await split.charge()).toBe(true);
    switches().clear();
    await sendQueued();
    const payments = [
      [9000, 0],
      [6800, 0],
    ];
    expect(sold()).toMatchObject([{ status: 'COMPLETED', total: '15800.00', payments }]);
  });

  it('a gift card without an answer is no reason to look for the network', async () => {
    const split = await share(THREE);
    // The gift card is the first part, so the service stumbles right after its payment. Whether
    // the card has paid is open, and the press stops with that question instead of queueing the
    // rest.
    stumbleAfter(switches(), PAYMENT);
    expect(await split.charge()).toBe(false);
    expect(split.current().flow.error).toMatch(/^Hubo un cobro con gift card sin respuesta/);
  });

  it.each<[string, Partial<Fault>, RegExp]>([
    ['gives no answer', { lose: 'request' }, /^Sin conexión no se aplican promociones/],
    ['stumbles', { answer: { status: 500 } }, /^El total quedó en \$15\.800\. En pantalla eran/],
  ])('no part is paid with promotions that the service %s to', async (_case, fault, refusal) => {
    const split = await share([['Débito', '5000'], ['Efectivo']]);
    split.quote(1580);
    expect(split.current().flow.toCharge).toBe(14_220);
    // Every request fails from here on, either without an answer or with a 500. The sheet still
    // shows the 1,580 off, which nobody can confirm, so nothing may be paid or queued at that
    // price.
    switches().add({ path: '**', times: Number.POSITIVE_INFINITY, ...fault });
    expect(await split.charge()).toBe(false);
    expect(split.current().checkout.error).toMatch(refusal);
    expect(await queued()).toEqual([]);

    // Without the service, the sheet shows none, and the parts are as they were typed.
    split.quote(null);
    expect(split.current().flow.toCharge).toBe(15_800);
    expect(await split.charge()).toBe(true);
    switches().clear();
    await sendQueued();
    expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00' }]);
  });

  it('what only the server can check is refused', async () => {
    const split = await share(THREE);
    setLine(false);
    expect(await split.charge()).toBe(false);
    expect(split.current().flow.error).toMatch(/gift card: hay que verificar el saldo/);
    // The ids come from one reading of the lines, but the setter is read anew each time, as each
    // change builds on the lines left by the one before. Leaving the gift card also clears its
    // code, so the coupon is the only thing left that needs the server.
    for (const line of split.current().flow.lines) {
      act(() => split.current().flow.setMethod(line.id, paymentMethodId('Débito')));
    }
    act(() => split.current().checkout.setCouponCode('BOLDO10'));
    expect(await split.charge()).toBe(false);
    expect(split.current().flow.error).toMatch(/cupones ni fidelización/);
    expect(await queued()).toEqual([]);
  });
});
