import type { Demo } from '#demo/startDemo';

/** The service takes one payment, and answers all others with this error. */
export function takeOnePayment(switches: Demo['switches'], status: number) {
  const payment = { method: 'POST', path: 'pos-orders/*/payments' };
  switches.add({ ...payment, times: 1 });
  switches.add({ ...payment, answer: { status } });
}
