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

it('tells who counts blind that cash came or went meanwhile, and no sum', async () => {
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  Object.assign(shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    cashCloseMode: 'BLIND',
  });
  openSheet();
  expect(await screen.findByText('Conteo a ciegas')).toBeVisible();
  fireEvent.changeText(screen.getByLabelText('Efectivo contado'), '50000');
  takeOut('2500.00');
  const close = () => fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  close();
  expect(await screen.findByText('El efectivo esperado cambió')).toBeVisible();
  expect(screen.queryByText(/\d\.\d{3}/)).toBeNull();
  expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('OPEN');
  await act(() => new Promise((resolve) => setTimeout(resolve, 500)));
  close();
  await waitFor(() => expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('CLOSED'));
});

it('suggests an empty drawer where more was paid out than came in', async () => {
  takeOut('1000000.00');
  openSheet();
  expect(await screen.findByText(/^Sobrante de/)).toBeVisible();
  expect(screen.getByLabelText('Efectivo contado').props.value).toBe('');
});

it('says how much cash of unsent sales lies in this drawer, and writes it down', async () => {
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  const store = new KeyValueSyncStore();
  setSyncStore(store);
  const sell = (offlineId: string, sessionId: string, isCash: boolean) =>
    enqueueOfflineSale(store, {
      createDto: {
        sessionId,
        waiterId: 'ana',
        channel: 'POS',
        diningMode: 'DINE_IN',
        offlineId,
        items: [],
      },
      offlineId,
      discount: null,
      paymentMethodId: isCash ? 'cash' : 'card',
      isCash,
      amount: 9350,
      tip: 500,
    });
  await sell('lunch', SAMPLE_TILL, true);
  await sell('coffee', SAMPLE_TILL, false);
  await sell('dinner', 'till of a colleague', true);
  openSheet();
  expect(await screen.findByText('$9.850 de ventas sin subir')).toBeVisible();
  fireEvent.changeText(screen.getByLabelText('Notas de cierre (opcional)'), 'Sin internet');
  expect(await screen.findByText('La caja cuadra')).toBeVisible();
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  await waitFor(() =>
    expect(shift.demo.state.tills.get(SAMPLE_TILL)?.closingNotes).toBe(
      'Sin internet · $9.850 en efectivo de ventas sin subir',
    ),
  );
});
