import { newId } from '../demo/engine/ids';
import { BRANCHES } from '../demo/seed/businesses';
import { paymentMethodId, productId } from '../demo/seed/catalog';
import { memberId, SAMPLE_PASSWORD } from '../demo/seed/people';
import { SAMPLE_TILL } from '../demo/seed/tills';
import type { Demo } from '../demo/startDemo';

const SELLER = 'caja@boldo.test';

/** Sells completos for $3.500 each at the open till, as another device would, and answers how to charge them. */
export async function sell(demo: Demo, quantity: number) {
  const { accessToken } = await post(demo, 'auth/login', {
    email: SELLER,
    password: SAMPLE_PASSWORD,
  });
  const send = (path: string, body?: object) => post(demo, path, body, accessToken);
  const { id } = await send('pos-orders', {
    sessionId: SAMPLE_TILL,
    waiterId: memberId(SELLER),
    channel: 'POS',
    diningMode: 'TAKEAWAY',
    offlineId: newId(),
    items: [{ productId: productId('Completo italiano'), unitPrice: '3500.00', quantity }],
  });
  return async function chargeInCash() {
    const payments = `pos-orders/${id}/payments`;
    const payment = await send(payments, {
      paymentMethodId: paymentMethodId('Efectivo'),
      amount: 3500 * quantity,
      offlineId: newId(),
    });
    await send(`${payments}/${payment.id}/complete`);
  };
}

async function post(demo: Demo, path: string, body?: object, token = '') {
  const answer = await fetch(`${demo.apiUrl}/${path}`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center },
    body: JSON.stringify(body),
  });
  return answer.json();
}
