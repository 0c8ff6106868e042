/*
 * Checks that lists stay complete when they outgrow one page of the service. Each test starts a
 * shift, piles up copies of a seeded record in the demo's state, and only then renders the page,
 * so that its first request already meets the long list. Some pages load more at the press of a
 * button, others have to show the full count by themselves, and the last test refuses part of the
 * stock.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { RESTAURANT } from '#demo/seed/businesses';
import { itemId } from '#demo/seed/inventory';
import type { State, Table } from '#demo/state';
import { renderPage } from './rights/renderPage';
import { startTestShift } from './startTestShift';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

type Pile = {
  path: string;
  table: keyof State;
  /** By which the page lists them. */
  fields?: object;
};

/** The page as it is after months. */
function openPiledUp({ path, table, fields }: Pile) {
  // Copies the restaurant's last record 250 times. A table without one can't be piled up, hence
  // the error.
  const rows = shift.demo.state[table] as unknown as Table<{ id: string; tenantId: string }>;
  const last = [...rows.values()].findLast(({ tenantId }) => tenantId === RESTAURANT);
  if (!last) throw new Error(`The lunch has none of them: ${table}.`);
  for (let count = 0; count < 250; count++) {
    const id = newId();
    // The id comes last, so that neither the copy nor the fields replace it; a repeated id would
    // overwrite a row instead of adding one.
    rows.set(id, { ...structuredClone(last), ...fields, id });
  }
  renderPage(path, shift);
}

it.each<Pile & { address: string; pages?: number; first?: string }>([
  { path: '/inventory/suppliers', table: 'suppliers', address: 'suppliers' },
  { path: '/inventory/purchase-orders', table: 'purchaseOrders', address: 'purchase-orders' },
  {
    path: '/inventory/movements',
    table: 'stockMovements',
    fields: { inventoryItemId: itemId('Bebida en lata Cola') },
    address: 'transactions',
    first: 'Bebida en lata Cola',
  },
  // The service has pages of its own there.
  {
    path: '/inventory/forecast',
    table: 'demandAlerts',
    address: 'demand-forecast/alerts',
    pages: 13,
  },
  { path: '/pos-online-orders', table: 'onlineOrders', address: 'online-orders' },
  { path: '/team', table: 'members', address: 'users' },
  {
    path: '/team/invitations',
    table: 'invitations',
    fields: { email: 'ana@boldo.test' },
    address: 'invitations',
  },
  { path: '/team/shifts', table: 'staffShifts', address: 'staff-shifts' },
  {
    path: '/catalog/reviews',
    table: 'reviews',
    fields: { isPublished: false },
    address: 'reviews',
  },
  { path: '/loyalty/history', table: 'loyaltyTransactions', address: 'loyalty/transactions' },
])('people leaf through $path to its end', async ({ address, first, pages = 3, ...pile }) => {
  openPiledUp(pile);
  // The movements are listed for one item, which has to be opened first.
  if (first) fireEvent.press(await screen.findByText(first));
  // The page numbers asked for so far. Some requests name a page, others an offset in steps of
  // 100: an offset of 200 reads as page 3, and neither of them as page 1. Requests filtered by
  // status are left out.
  const read = () =>
    shift.demo.switches.received
      .filter(({ path, query }) => path.endsWith(address) && !query.status)
      .map(({ query: { page, offset = 0 } }) => Number(page ?? 1 + Number(offset) / 100));
  await screen.findByText('Cargar más');
  // Page 1 came with the screen. Each round waits for its request and then for the end of loading
  // before the button is pressed again.
  for (let page = 2; page <= pages; page++) {
    fireEvent.press(screen.getByText('Cargar más'));
    await waitFor(() => expect(read()).toContain(page));
    await waitFor(() => expect(screen.queryByLabelText('Cargando…') === null).toBe(true));
  }
  expect(screen.queryByText('Cargar más') === null).toBe(true);
});

// The patterns accept 200 to 299, which covers the 250 copies and the seeded records; a count of
// one page of 100 would not match.
it.each<Pile & { counted: RegExp }>([
  { path: '/inventory/stock', table: 'inventoryItems', counted: /^2\d\d ítems/ },
  { path: '/reservations', table: 'reservations', counted: /^2\d\d reservas/ },
  { path: '/team/roles', table: 'roles', counted: /^2\d\d roles/ },
  { path: '/settings/branches', table: 'branches', counted: /^2\d\d sucursales/ },
])('$path has them all', async ({ counted, ...pile }) => {
  openPiledUp(pile);
  await screen.findByText(counted);
});

it('whoever sees only what runs low reads that the rest of the stock is missing', async () => {
  shift.demo.switches.add({
    path: 'inventory-items',
    // Only the second page of the whole stock is refused. The query for what is below its reorder
    // point still gets its answer, so Machas shows next to the error.
    when: ({ query }) => query.page === '2' && !query.belowReorderPoint,
    answer: { status: 403 },
    times: 10,
  });
  openPiledUp({ path: '/inventory/stock', table: 'inventoryItems' });
  expect(await screen.findByText('Machas')).toBeVisible();
  expect(screen.getByText('No se pudieron cargar los ítems de inventario.')).toBeVisible();
  // Lifted before the retry, which would otherwise meet the refusals that are left of the ten.
  shift.demo.switches.clear();
  fireEvent.press(screen.getByText('Reintentar'));
  await screen.findByText(/^2\d\d ítems/);
});
