/*
 * Follows one party with an allergy through its visit: expected at the table, checked in, and
 * gone. The cart is opened anew at each stage, and the way the note is worded, or its absence,
 * shows whom the app takes the guests for.
 */
import '@/core/device/writeBehindStorage';
import { render, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { tableId } from '#demo/seed/floor';
import { reservationId } from '#demo/seed/reservations';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { PartyNotesAtTable } from './PartyNotes';

it('whoever takes the order of a party reads of its allergy, and of none with the next guests', async () => {
  const { demo, wrapper, end } = await startTestShift();
  const { reservations, orders } = demo.state;
  const party = found(reservations.get(reservationId('Ricardo Bustos')), 'the party');
  // Leaves this party as the only reservation, so no other one can claim table 3.
  reservations.clear();
  const now = demo.clock.now().getTime();
  Object.assign(party, {
    ...{ notes: 'ALERGIA a mariscos', tableId: tableId('3'), status: 'CONFIRMED' },
    ...{ startAt: new Date(now).toISOString(), endAt: new Date(now + 90 * 60_000).toISOString() },
  });
  reservations.set(party.id, party);
  const openCart = () =>
    render(<PartyNotesAtTable tableId={tableId('3')} orderName={null} />, { wrapper });

  // They have sat down by themselves, or somebody else has.
  openCart();
  await screen.findByText('ALERGIA a mariscos');
  expect(screen.getByText(/^¿Son los de la reserva de Ricardo Bustos, /)).toBeTruthy();
  screen.unmount();

  // The check-in is sent past the app's own writes, so the cached queries have to be invalidated
  // before the cart is opened again.
  await apiClient.post(`reservations/${party.id}/check-in`, { json: {} });
  await queryClient.invalidateQueries();
  openCart();
  await screen.findByText(/^Es de la reserva de Ricardo Bustos, /);
  screen.unmount();

  // The order opened by the check-in carries the reservation's id as its offlineId.
  const own = found(
    [...orders.values()].find((one) => one.offlineId === party.id),
    'their order',
  );
  await apiClient.post(`pos-orders/${own.id}/complete`);
  await queryClient.invalidateQueries();
  openCart();
  // The note is also absent while things load, so its absence proves something only once all reads
  // are done.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.queryByText('ALERGIA a mariscos') === null).toBe(true);
  await end();
});
