/*
 * Runs the order's actions against the demo service to check when a courier may be sent. Each test
 * prepares a delivery order with a trip in a given status, bends the service's answers or data,
 * and only then draws the page. It then presses buttons as staff would and looks at the toasts and
 * at the POST calls that went out, because a trip sent by mistake shows there.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { DeliveryAssignment } from '#demo/records/deliveries';
import { courierId } from '#demo/seed/couriers';
import { put } from '#demo/state';
import { PhoneFrame } from '#tests/PhoneFrame';
import { placeDelivery } from '#tests/placeDelivery';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { OrderDetailActions } from '../OrderDetailActions';
// The sheets load these on demand, which may take longer than a test waits.
import './OrderActionSheet';
import '@/domain/orders/couriers/AssignCourier';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

const TRIP = 'delivery-assignments/by-order';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Collected in place of being shown; showDelivery empties it for each test.
 */
let toasts: AddToastOptions[];

/** The page of an order for delivery, whose trip others have taken care of. */
async function showDelivery(trip: Partial<DeliveryAssignment>) {
  shift = await startTestShift();
  toasts = [];
  // `push` returns the new length, so the first toast gets the id '1', the second '2'.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const { id } = await placeDelivery();
  // An existing delivery serves as the pattern, so the trip has all its fields. The order, the
  // courier and then the test's own values are laid over it.
  const [sample] = shift.demo.state.deliveries.values();
  if (!sample) throw new Error('The sample has no delivery');
  put(shift.demo.state.deliveries, {
    ...sample,
    id: 'trip',
    posOrderId: id,
    courierId: courierId('Pedro Catalán'),
    ...trip,
  });
  // Drawing is left to the caller, so that a test can change the service's answers or data before
  // the page first reads them.
  return async () => {
    const order = await fetchOrderById(id);
    render(
      <PhoneFrame>
        <OrderDetailActions order={order} onChanged={() => {}} />
      </PhoneFrame>,
      { wrapper: shift.wrapper },
    );
  };
}
afterEach(() => shift.end());

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

async function choose(action: string) {
  press('Más acciones de la orden');
  fireEvent.press(await screen.findByRole('button', { name: action }));
}

/**
 * Narrows the recorded calls to those that would create or publish a trip; reading one is a GET
 * and doesn't count.
 */
const trips = () => shift.takeCalls().filter((call) => call.startsWith('POST delivery'));

// Not knowing blocks the sending but not the money: the main button falls back to charging. Once
// the trip can be read and proves delivered, sending again takes a confirmation.
test('while nobody can tell who has an order, no courier is sent, and the main button charges it', async () => {
  const show = await showDelivery({ status: 'DELIVERED' });
  // A 403 leaves open whether there is a trip, unlike the 404 of the last test, which answers that
  // there is none.
  shift.demo.switches.add({ path: TRIP, times: 99, answer: { status: 403 } });
  await show();
  await screen.findByRole('button', { name: 'Cobrar $4.490' });
  await choose('Publicar a la bolsa');
  await waitFor(() => expect(toasts).toHaveLength(1));
  expect(toasts[0]?.title).toBe('No pudimos ver si un repartidor ya lo tiene');
  expect(trips()).toEqual([]);

  // Its courier has brought it, and would be paid for another trip.
  shift.demo.switches.clear();
  await choose('Publicar a la bolsa');
  await screen.findByText('Pedro Catalán ya lo entregó');
  press('Volver');
  // Going back from the question must send nothing; the POST comes after 'Enviar otra vez'.
  expect(trips()).toEqual([]);
  await choose('Publicar a la bolsa');
  fireEvent.press(await screen.findByRole('button', { name: 'Enviar otra vez' }));
  await waitFor(() => expect(trips()).toEqual(['POST delivery-assignments/publish']));
});

test('where there are no couriers, the main button charges an order, and was never another one', async () => {
  const show = await showDelivery({ status: 'CANCELLED' });
  shift.demo.state.couriers.clear();
  // The list of couriers arrives 300 ms late, so the page is drawn before it can know that there
  // are none.
  shift.demo.switches.add({ path: 'couriers', delayMs: 300 });
  await show();
  // queryByRole gives null where getByRole would throw, which lets the test expect that the button
  // is absent.
  const offers = () => screen.queryByRole('button', { name: 'Publicar a la bolsa', busy: false });
  await waitFor(() => {
    expect(offers() === null).toBe(true);
    screen.getByRole('button', { name: 'Cobrar $4.490' });
  });
});

test('an order that a courier took a moment ago is given to no other', async () => {
  const show = await showDelivery({ status: 'CANCELLED' });
  await show();
  await screen.findByRole('button', { name: 'Publicar a la bolsa' });
  await choose('Asignar directo');
  fireEvent.press(await screen.findByRole('radio', { name: /^Javiera/ }));
  const trip = shift.demo.state.deliveries.get('trip');
  // Changes the stored trip after the page has read it as cancelled. What the page knows is now
  // out of date, so the refusal has to come from a new look at the trip when 'Asignar' is pressed.
  Object.assign(trip ?? {}, { status: 'EN_ROUTE' });
  press('Asignar');
  await waitFor(() => expect(toasts).toHaveLength(1));
  expect(toasts[0]?.title).toBe('Pedro Catalán ya tiene la entrega');
  expect(trips()).toEqual([]);
});

// No trip at all counts as free to publish, so the main button does it without a question, and the
// success toast is the only one.
test('an order is offered to the couriers where the service has no trip for it', async () => {
  const show = await showDelivery({ status: 'CANCELLED' });
  shift.demo.switches.add({ path: TRIP, times: 99, answer: { status: 404 } });
  await show();
  fireEvent.press(await screen.findByRole('button', { name: 'Publicar a la bolsa' }));
  await waitFor(() => expect(trips()).toEqual(['POST delivery-assignments/publish']));
  expect(toasts.map(({ title }) => title)).toEqual(['Entrega publicada a la bolsa']);
});
