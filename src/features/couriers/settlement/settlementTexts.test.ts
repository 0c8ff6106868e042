/*
 * Runs the notice that follows the closing of an account through two tables of cases, with no
 * rendering and no service. The first table holds the screen still at 2 deliveries and $13.500 and
 * varies the answer, then checks the title and fragments of the message. The second passes till
 * movements through `payAmong` and its result into the notice, so the sum in the text tells which
 * movement was taken.
 */
import { payAmong } from './bookedPay';
import { settlementNotice } from './settlementTexts';

/**
 * The default of 5000 is where the $5.000 in the expected texts comes from. Amounts may be strings
 * or numbers, as in the first case, where 13500 has to count as the same sum as '13500.00'.
 */
const account = (deliveries: number, netAmount: string | number, payoutOwed = '5000.00') => ({
  deliveries,
  cashCollected: '0.00',
  payoutOwed,
  netAmount,
});
const BOOKED = { required: true, recorded: true, reason: null };
const UNBOOKED = { required: true, recorded: false, reason: 'No hay una caja abierta.' };
const SHOWN = account(2, '13500.00');
/**
 * It goes with accounts of 0 deliveries. `settlementNotice` looks at that count first, so these
 * flags don't decide the outcome there.
 */
const CLOSED = { ...BOOKED, required: false, recorded: false };

test.each([
  ['closed as shown', BOOKED, account(2, 13500), null, []],
  ['nothing to pay', { ...UNBOOKED, required: false }, account(2, '13500.00'), null, []],
  [
    'pay that the till does not know of',
    UNBOOKED,
    account(2, '13500.00'),
    'Cuenta cerrada, pero el retiro NO se registró',
    [
      'Se cerraron 2 entregas, pero el pago de $5.000 no pudo cargarse a la caja.\n\nCargalo a mano como retiro, o el arqueo va a dar de menos.\n\nMotivo: No hay una caja abierta.',
    ],
  ],
  [
    'a delivery that ended meanwhile turns the account around',
    BOOKED,
    account(3, '-13500.00'),
    'Cuenta cerrada con otro monto',
    ['con 3 entregas, le pagás $13.500', 'La pantalla decía te entrega $13.500'],
  ],
  [
    'closed by a colleague, or by the first of two sendings',
    CLOSED,
    account(0, '0.00', '0.00'),
    'La cuenta ya quedó cerrada',
    ['Tenía que entregar $13.500.', 'el pago de $5.000 figure como salida'],
  ],
])('%s', (_case, payout, preview, title, parts) => {
  const notice = settlementNotice(SHOWN, { preview, payout });
  // No notice at all counts as a null title; such cases carry no parts.
  expect(notice?.title ?? null).toBe(title);
  for (const part of parts) expect(notice?.message).toContain(part);
});

/**
 * `minutes` counts from the epoch, and the test opens the account at 0: the default of 1 falls
 * after the opening, -60 an hour before it.
 */
const movement = (amount: string, reason: string, minutes = 1) => ({
  id: reason,
  type: 'CASH_OUT' as const,
  amount,
  reason,
  paymentMethodName: null,
  createdAt: new Date(minutes * 60_000).toISOString(),
});
const TO_ANA = movement('7500.00', 'Pago a repartidor: Ana');
const TO_SOMEBODY = movement('4000.00', 'Pago a repartidor');

test.each([
  ['the one with the name', [movement('900.00', 'Hielo'), TO_SOMEBODY, TO_ANA], '$7.500 ya figura'],
  ['the only one', [TO_SOMEBODY], '$4.000 ya figura'],
  ['none of two that name nobody', [TO_SOMEBODY, TO_SOMEBODY], '$5.000 figure'],
  ['no earlier one', [movement('4000.00', 'Pago a Ana', -60)], '$5.000 figure'],
])('what a colleague paid a courier is told by %s', (_case, movements, sum) => {
  // When no movement qualifies this is undefined, which the default of `settlementNotice` turns
  // into null. The text then asks to look for the $5.000 of the shown account.
  const paid = payAmong(movements, { courierName: 'Ana', openAt: 0 })?.amount;
  const answer = { preview: account(0, '0.00', '0.00'), payout: CLOSED };
  expect(settlementNotice(SHOWN, answer, paid)?.message).toContain(`pago de ${sum}`);
});
