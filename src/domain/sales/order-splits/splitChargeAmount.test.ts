/*
 * Checks that a part is charged its own total only while order and parts agree, and that each
 * disagreement is refused with its own message.
 */
import { splitChargeAmount } from './splitChargeAmount';
import type { OrderSplit } from './types';

const split = (id: string, total: string, status: OrderSplit['status'] = 'PENDING') => ({
  id,
  total,
  status,
});

// Of 9000, 3000 paid and confirmed leaves 6000 for part b. A surplus of 0.004 is tolerated, one of
// 1 is an unattributed payment, and a part of 9001 exceeds the balance.
it.each([
  ['one part paid', '3000.00', [split('a', '3000.00', 'PAID'), split('b', '6000.00')], 6000],
  ['almost exact', '3000.004', [split('a', '3000.00', 'PAID'), split('b', '6000.00')], 6000],
  ['gone', '0', [split('a', '9000.00')], /ya fue cobrada o la división cambió/],
  ['charged', '6000', [split('b', '6000.00', 'PAID')], /ya fue cobrada o la división cambió/],
  ['unreadable', '0', [split('b', 'x')], /No se pudo verificar el importe/],
  ['read too early', '0', [split('a', '3000', 'PAID'), split('b', '6000')], /Los pagos se actual/],
  ['unconfirmed', '3001', [split('a', '3000', 'PAID'), split('b', '6000')], /pago sin atribuir/],
  ['too much', '0', [split('b', '9001')], /El saldo cambió/],
])('%s: with %s of 9000 paid', (_case, amountPaid, splits, expected) => {
  const charge = () => splitChargeAmount({ total: '9000.00', amountPaid }, splits, 'b');
  if (typeof expected === 'number') expect(charge()).toBe(expected);
  else expect(charge).toThrow(expected);
});
