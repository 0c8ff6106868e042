import { newId } from '#demo/engine/ids';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { memberId, SAMPLE_PASSWORD } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';

const SELLER = 'caja@boldo.test';

/** Also on the web, which may be no payment of the sale. */
export const timesPaid = ({ payments, paidOnWeb }: Order) =>
  payments.length + Number(paidOnWeb !== undefined);

type Sale = {
  diningMode: DiningMode;
  tableId?: string;
  joinExisting?: true;
  orderName?: string;
  items: { productId: string; unitPrice: string; quantity: number; options?: object[] }[];
};

type Send = Awaited<ReturnType<typeof callsOf>>;

/** Puts an order in at the open till, as another device would. */
export async function placeOrder(demo: Demo, sale: Sale) {
  const send = await callsOf(demo, SELLER);
  const order = await send('pos-orders', {
    ...sale,
    sessionId: SAMPLE_TILL,
    waiterId: memberId(SELLER),
    channel: 'POS',
    offlineId: newId(),
  });
  return { order, send };
}

/** Sells completos for $3.500 each, or something else, and answers how to charge them. */
export async function sell(
  demo: Demo,
  quantity: number,
  { product, price } = { product: 'Completo italiano', price: 3500 },
) {
  const item = { productId: productId(product), unitPrice: price.toFixed(2), quantity };
  const { order, send } = await placeOrder(demo, { diningMode: 'TAKEAWAY', items: [item] });
  return (method = 'Efectivo') => pay(send, order.id, price * quantity, method);
}

export async function pay(send: Send, orderId: string, amount: number, method: string) {
  const payments = `pos-orders/${orderId}/payments`;
  const payment = await send(payments, {
    paymentMethodId: paymentMethodId(method),
    amount,
    offlineId: newId(),
  });
  await send(`${payments}/${payment.id}/complete`);
}

/** What somebody does on a device of their own. */
export async function callsOf(demo: Demo, email: string) {
  const { accessToken } = await call(demo, 'auth/login', { email, password: SAMPLE_PASSWORD });
  return (path: string, body?: object, method?: 'GET' | 'PATCH') =>
    call(demo, path, body, accessToken, method);
}

async function call(demo: Demo, path: string, body?: object, token = '', method = 'POST') {
  const answer = await fetch(`${demo.apiUrl}/${path}`, {
    method,
    headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center },
    body: JSON.stringify(body),
  });
  return answer.json();
}
