/*
 * Checks on the whole page that a note which appears above the list, and so pushes the rows down,
 * doesn't make a tap land on the wrong order. A closed branch brings up the note, and layout
 * events are fired by hand because the test renderer measures nothing.
 */
import { setTimeout as pause } from 'node:timers/promises';
import '#tests/rights/OnePage';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { renderPage } from '#tests/rights/renderPage';
import { startTestShift } from '#tests/startTestShift';

let shift: Awaited<ReturnType<typeof startTestShift>>;
afterEach(() => shift.end());

it('takes no tap for a row that a note has just pushed, and each one from who comes back to the list', async () => {
  shift = await startTestShift('duena@boldo.test');
  const { demo } = shift;
  Object.assign(demo.state.branches.get(BRANCHES.center) ?? {}, { isOpen: false });
  demo.state.onlineOrders.clear();
  placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  renderPage('/pos-online-orders', shift);
  const note = await screen.findByText('La web no recibe pedidos');
  const layOut = (width: number, height: number) =>
    fireEvent(note, 'layout', { nativeEvent: { layout: { x: 0, y: 0, width, height } } });
  const accept = () => fireEvent.press(screen.getByRole('button', { name: 'Aceptar' }));
  // Accepting an order is a POST, so a growing count shows that the tap went through.
  const sent = () => demo.switches.received.filter(({ method }) => method === 'POST').length;
  const before = sent();

  layOut(360, 140);
  accept();
  // Leaves time for a late request, or the check would pass before one could go out.
  await act(() => pause(600));
  expect(sent()).toBe(before);
  // A size of zero, then the same size as before, plays a list that was hidden and is shown again:
  // nothing moved under the finger, so this tap must count.
  layOut(0, 0);
  layOut(360, 140);
  accept();
  await waitFor(() => expect(sent()).toBeGreaterThan(before));
});
