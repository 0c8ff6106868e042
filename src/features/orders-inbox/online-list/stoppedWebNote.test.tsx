/*
 * Renders the orders page against the demo backend and checks which reason, if any, it gives for a
 * web that brings no orders. Each case is a user, a list of changes to the demo's state and a
 * pattern for the reason. The changes run in order after the shift has started and before the page
 * is rendered, so the page's first answers already hold them.
 */
import '#tests/rights/OnePage';
import { screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import type { Demo } from '#demo/startDemo';
import { renderPage } from '#tests/rights/renderPage';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';

type Change = (demo: Demo) => unknown;

const site =
  (changes: object): Change =>
  ({ state }) =>
    Object.assign(found(state.websites.get(RESTAURANT), 'the site'), changes);
/**
 * Changes the branch itself, where isOpen lives; the switches for web and table orders are in its
 * settings and need the helper below.
 */
const branch =
  (changes: object): Change =>
  ({ state }) =>
    Object.assign(found(state.branches.get(BRANCHES.center), 'the branch'), changes);
const settings =
  (changes: object): Change =>
  ({ state }) =>
    Object.assign(found(state.branches.get(BRANCHES.center), 'the branch').settings, changes);

const isOff = site({ status: 'DISABLED' });
const wantsNoOrders = settings({ acceptsOnlineOrders: false });
const hasNoTables = settings({ qrOrderingEnabled: false });
/**
 * Takes both web services from every payment method. That is told only while the list is empty:
 * with earlier orders the same change expects no note.
 */
const takesNoMoney: Change = ({ state }) => {
  for (const method of state.branchPaymentMethods.values()) {
    Object.assign(method, { availableForTakeaway: false, availableForDelivery: false });
  }
};
/** Which orders the list holds. */
const only =
  (...channels: ('ONLINE' | 'QR')[]): Change =>
  (demo) => {
    // The demo's own orders go first, so a call without channels leaves the list empty.
    demo.state.onlineOrders.clear();
    for (const channel of channels) {
      placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }], channel });
    }
  };

const OWNER = 'duena@boldo.test';
/** May not read the website. */
const CASHIER = 'caja@boldo.test';

let shift: Awaited<ReturnType<typeof startTestShift>>;
afterEach(() => shift.end());

// The last case shows how the conditions meet: the cashier has no site data, but an empty list
// doesn't rule a site out, and with table orders off nothing else sells, so the branch's switch is
// named. With a QR order in the list instead, the same cashier sees nothing.
it.each<[string, string, Change[], RegExp | null]>([
  ['the site is off', OWNER, [isOff], /tu sitio web está deshabilitado/],
  ['the site is off, and the list empty', OWNER, [isOff, only()], /está deshabilitado/],
  ['the site has no orders', OWNER, [site({ onlineOrdersEnabled: false })], /«Pedidos en línea»/],
  ['the branch is closed', OWNER, [branch({ isOpen: false })], /«Abierta» está apagado en Boldo/],
  ['the branch wants none any more', OWNER, [wantsNoOrders], /«Recibir pedidos por internet»/],
  ['all is on', OWNER, [], null],
  ['nobody can pay', OWNER, [takesNoMoney], null],
  [
    'nobody can pay, and the list is empty',
    OWNER,
    [takesNoMoney, only()],
    /el cliente llega al final/,
  ],
  ['the site was never published', OWNER, [site({ status: 'DRAFT' }), wantsNoOrders], null],
  [
    'a house takes orders at its tables alone',
    OWNER,
    [site({ onlineOrdersEnabled: false }), wantsNoOrders, only('QR')],
    null,
  ],
  [
    'whoever looks may not read the site, and knows it by its orders',
    CASHIER,
    [branch({ isOpen: false }), only('ONLINE')],
    /«Abierta» está apagado/,
  ],
  [
    'whoever looks may not read the site, and it brought no orders',
    CASHIER,
    [branch({ isOpen: false }), wantsNoOrders, only('QR')],
    null,
  ],
  [
    'whoever looks may not read the site, and the list is empty',
    CASHIER,
    [wantsNoOrders, hasNoTables, only()],
    /«Recibir pedidos por internet»/,
  ],
])('says why the web brings no orders where %s', async (_case, email, changes, reason) => {
  shift = await startTestShift(email);
  for (const change of changes) change(shift.demo);
  renderPage('/pos-online-orders', shift);
  // Matches "1 pedido" as well as "3 pedidos", and not the text shown while loading.
  await screen.findByText(/^\d+ pedidos?$/);
  // The cases that expect no note would pass too early if answers were still on their way.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  const notes = screen.queryAllByText(/^(Tus clientes no pueden pedir|Recibe pedidos, pero)/);
  // Comparing the whole array also fails when two notes give a reason at once.
  expect(notes.map(({ props }) => props.children)).toEqual(
    reason ? [expect.stringMatching(reason)] : [],
  );
});
