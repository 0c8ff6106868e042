/*
 * Checks that money is not promised back twice when two people call off the same reservation or
 * turn down the same online order. `overtake` lets the colleague's call through just before the
 * page's own, so the page is always second and has to say that it was already done.
 */
import { placeOnlineOrder } from '#demo/flows/guests';
import { reservationId } from '#demo/seed/reservations';
import { button, expect, onNextWrite, openAs, press, test } from './fixtures';
import { callsOf } from './sell';

const HOUR_MS = 60 * 60_000;

test('of two people who call off the same thing at once, only one is told to return the money', async ({
  page,
  demo,
}) => {
  const ask = await callsOf(demo, 'duena@boldo.test');
  /** A colleague is faster by a moment. */
  const overtake = (path: string, body?: object) =>
    onNextWrite(page, `**/${path}`, async (route) => {
      // Awaited before the page's request goes on. The other way round, the page might come first
      // and would rightly ask for the money to be returned.
      await ask(path, body);
      await route.continue();
    });

  const party = demo.state.reservations.get(reservationId('Valentina Herrera'));
  if (!party) throw new Error('Nobody has reserved.');
  const startAt = new Date(demo.clock.now().getTime() + 48 * HOUR_MS).toISOString();
  Object.assign(party, { startAt, status: 'CONFIRMED' });
  await openAs(page, demo, `/reservations/${party.id}`);
  await press(page, 'Cancelar reserva');
  // The guest pays it while somebody reads the question.
  Object.assign(party, { depositAmount: '20000.00', depositChargedAt: demo.clock.iso() });
  await overtake(`reservations/${party.id}/cancel`);
  // The button that opened the question has the same name; the one that confirms comes last.
  await button(page, 'Cancelar reserva').last().click();
  await expect(page.getByText('La reserva ya estaba cancelada')).toBeVisible();
  await expect(
    page.getByText(/^Abono pagado \$20\.000\. Antes de devolverlo, preguntá/),
  ).toBeVisible();

  const order = placeOnlineOrder(demo, {
    items: [{ product: 'Barros Luco' }],
    paymentStatus: 'PAID',
  });
  await openAs(page, demo, `/pos-online-orders/${order.id}`);
  await press(page, 'Rechazar pedido');
  await expect(page.getByText('Hay que devolver $7.900 al cliente')).toBeVisible();
  await page.getByLabel('Motivo del rechazo').fill('Sin stock');
  await overtake(`online-orders/${order.id}/reject`, { reason: 'Sin stock' });
  await press(page, 'Confirmar rechazo');
  await expect(page.getByText('El pedido ya estaba rechazado')).toBeVisible();
  // The amount stood there while the question was open. It must go, or the guest could be paid by
  // both.
  await expect(page.getByText('Hay que devolver $7.900 al cliente')).toHaveCount(0);
});
