import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { bookCashMovement } from '#demo/flows/cashMovements';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/keyValueSyncStore';
import { enqueueOfflineSale } from '@/domain/sales/offline-queue/saleWrites';
import { setSyncStore } from '@/domain/sales/offline-queue/syncStore';
import { useSessionStore } from '@/domain/till/sessionStore';
import type { PosSession } from '@/domain/till/types';
import { CloseSession } from './CloseSession';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const ownTill = { id: SAMPLE_TILL, locationId: BRANCHES.center } as PosSession;

const openSheet = () =>
  render(
    <shift.wrapper>
      <PhoneFrame>
        <CloseSession session={ownTill} onClose={() => {}} />
      </PhoneFrame>
    </shift.wrapper>,
  );

function takeOut(amount: string) {
  const till = shift.demo.state.tills.get(SAMPLE_TILL);
  if (!till) throw new Error('No till is open.');
  bookCashMovement(shift.demo, till, { type: 'CASH_OUT', amount, reason: null });
}

it('closes with no difference that nobody has seen, while colleagues go on selling', async () => {
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  openSheet();
  expect(await screen.findByText('La caja cuadra')).toBeVisible();
  const close = () => fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  takeOut('2500.00');
  close();
  expect(await screen.findByText('Sobrante de $2.500')).toBeVisible();
  expect(screen.getByText('El efectivo esperado cambió')).toBeVisible();
  // Meant for the button under the old verdict.
  close();
  await act(() => new Promise((resolve) => setTimeout(resolve, 500)));
  expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('OPEN');
  close();
  await waitFor(() =>
    expect(shift.demo.state.tills.get(SAMPLE_TILL)).toMatchObject({
      status: 'CLOSED',
      difference: '2500.00',
    }),
  );
});

it('suggests an empty drawer where more was paid out than came in', async () => {
  takeOut('1000000.00');
  openSheet();
  expect(await screen.findByText(/^Sobrante de/)).toBeVisible();
  expect(screen.getByLabelText('Efectivo contado').props.value).toBe('');
});

it('says that the drawer holds the money of sales that the server has not got', async () => {
  const store = new KeyValueSyncStore();
  setSyncStore(store);
  await enqueueOfflineSale(store, {
    createDto: {
      sessionId: SAMPLE_TILL,
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
      offlineId: 'lunch',
      items: [],
    },
    offlineId: 'lunch',
    discount: null,
    paymentMethodId: 'cash',
    amount: 9850,
  });
  useSessionStore.setState({ activeSession: ownTill });
  openSheet();
  expect(await screen.findByText('1 venta sin subir')).toBeVisible();
});
