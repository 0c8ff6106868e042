/*
 * Mounts the supervision page on the demo backend and checks what a supervisor reads in it. The
 * first test gives two tills the same opening instant in different time zones and queues one
 * unsent sale, then expects local opening times and a note on the unsent cash. The second makes
 * the expected-cash request fail and expects dashes beside an error. Both share one queue store,
 * so it is emptied before the shift ends.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { queueSale } from '#tests/queueSale';
import { Frame } from '#tests/rights/OnePage';
import { startTestShift } from '#tests/startTestShift';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import { setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { AllSessionsPage } from './AllSessionsPage';

const store = new KeyValueSyncStore();
let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
  setSyncStore(store);
});
afterEach(async () => {
  // The store outlives each test: a sale left here would count as unsent cash in the next one.
  for (const { id } of await store.all()) await store.change(id, () => null);
  await refreshOfflineSales();
  await shift.end();
});

it('shows when tills were opened by the clocks of their branches, and what is in the drawer of one', async () => {
  const { tills, branches } = shift.demo.state;
  const till = tills.get(SAMPLE_TILL);
  if (!till) throw new Error('No till is open.');
  Object.assign(till, { openedAt: '2026-07-01T16:00:00.000Z' });
  // Copied after openedAt is set, so both tills carry the same instant and differ only in id and
  // branch.
  const onIsland = { ...till, id: newId(), locationId: BRANCHES.beach };
  tills.set(onIsland.id, onIsland);
  // In July Easter Island is at UTC-6, so 16:00Z reads 10:00 there, while the other till reads
  // 12:00, at UTC-4.
  Object.assign(branches.get(BRANCHES.beach) ?? {}, { timeZone: 'Pacific/Easter' });
  await queueSale('lunch', { amount: 9000, tip: 0 });
  await refreshOfflineSales();

  render(
    <Frame>
      <AllSessionsPage />
    </Frame>,
    { wrapper: shift.wrapper },
  );
  expect(await screen.findByText(/^abierta .*10:00$/)).toBeVisible();
  fireEvent.press(screen.getByText(/^abierta .*12:00$/));
  expect(await screen.findByText('Incluye $9.000 de ventas sin subir')).toBeVisible();
});

it('names no cash movements of a till whose figures can’t be read', async () => {
  // Answers up to nine reads with 400, so that a repeated request fails as well.
  shift.demo.switches.add({ path: '**/expected-cash', times: 9, answer: { status: 400 } });
  render(
    <Frame>
      <AllSessionsPage />
    </Frame>,
    { wrapper: shift.wrapper },
  );
  fireEvent.press(await screen.findByText(/^abierta /));
  expect(await screen.findByText(/^No se pudo cargar el arqueo/)).toBeVisible();
  // Exactly two, for Ingresos and Egresos: a third dash would mean that the expected cash was lost
  // too.
  expect(screen.getAllByText('—')).toHaveLength(2);
});
