/*
 * Tests the issuing of tax documents, from the amounts in the request to what people see after
 * lost answers, conflicts, rejections and refunds. Most tests start a shift on a demo server,
 * render the button for the first paid order and press it by its label. They then compare the
 * toasts collected in `notices`, the POST calls and the demo's own records. The demo's `switches`
 * make single requests fail, while direct changes to its records stand for what happens elsewhere.
 * start() has to run before anything that uses `shift`, `notices` or `order`.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { balanceOf } from '#demo/flows/pricing';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { branchKeys, dteKeys, orderKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { externalLinks } from '@/platform/externalLinks';
import { canShowDteIssue } from './canShowDteIssue';
import { IssueDteButton } from './IssueDteButton';
import { buildIssueDteDto } from './issueDteDto';
import { issueOf, noteIssue } from './issuedDocuments';

// Jest hoists this above the imports, so the modules under test already find the feature switched
// on. The rest of the configuration stays real.
jest.mock('@/core/config/env', () => {
  const config = jest.requireActual('@/core/config/env');
  return { ...config, env: { ...config.env, featureDte: true } };
});
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

// The last row shows the rounding: the half cent of tax goes up to 0.01, while net is taken from
// the unrounded sums, 10.005 − 0.005 = 10.00.
it.each([
  ['119', '19', '100.00', '19.00', '119.00'],
  ['1000', undefined, '1000.00', '0.00', '1000.00'],
  ['10.005', '0.005', '10.00', '0.01', '10.01'],
])('declares of %s with %s of tax %s net', (total, taxTotal, net, tax, whole) => {
  expect(buildIssueDteDto({ id: 'id', total, taxTotal })).toEqual({
    docType: 'BOLETA_ELECTRONICA',
    orderId: 'id',
    netAmount: net,
    taxAmount: tax,
    exemptAmount: '0',
    totalAmount: whole,
  });
});

it('offers a document only where one may be issued', () => {
  const may = {
    featureEnabled: true,
    hasPermission: true,
    orderStatus: 'COMPLETED',
    boletaPolicy: 'OPTIONAL',
  } as const;
  // Each entry spoils a single condition of a set that is otherwise allowed, so a failure points
  // to the condition that is no longer checked.
  const not = [
    { featureEnabled: false },
    { hasPermission: false },
    { orderStatus: 'PENDING' },
    { boletaPolicy: 'NEVER' },
    { boletaPolicy: undefined },
  ] as const;
  // The empty object leaves `may` as it is. Without that one true, a function that refused
  // everything would pass.
  expect([{}, ...not].map((condition) => canShowDteIssue({ ...may, ...condition }))).toEqual([
    true,
    ...not.map(() => false),
  ]);
});

/**
 * start() assigns these three anew, so toasts and orders of one test don't reach the next.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
let notices: AddToastOptions[];
let order: Order;

/** The first guest of the day has paid. */
async function start() {
  shift = await startTestShift();
  setPermissionEnforcement(true);
  notices = [];
  // push returns the new length, which serves as the id of the toast: the first gets '1'.
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  const [first] = shift.demo.state.orders.values();
  if (!first) throw new Error('Nobody has bought anything.');
  // This is the demo's own record and no copy: changing it changes what the next read of the order
  // answers.
  order = first;
}
// The tests that need no shift may run before there is one, hence the optional call.
afterEach(() => shift?.end());

/**
 * The status passed in stays COMPLETED, even where a test changes the order. What stops the
 * issuing then is the order read at the press.
 */
const open = () =>
  render(
    <PhoneFrame>
      <IssueDteButton orderId={order.id} orderStatus="COMPLETED" />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Taking the calls also clears them, so each check counts just the requests since the one before.
 */
const sent = () => shift.takeCalls().filter((call) => call === 'POST dte/issue');
/**
 * Waiting until the button is no longer busy makes sure that the issue before has ended. A press
 * during it would be ignored.
 */
const isReady = () => screen.findByRole('button', { name: 'Emitir boleta', busy: false });
/**
 * One refusal answers one request. Where more have to fail, `times` says so.
 */
const refuse = (path: string, status: number, body?: object) =>
  shift.demo.switches.add({ path, answer: { status, body } });

it('issues one document, also when nobody heard of the first', async () => {
  await start();
  open();
  await isReady();
  // The order is read before anything is noted or sent, so a failure here must leave no POST
  // behind.
  refuse('pos-orders/*', 503);
  press('Emitir boleta');
  await isReady();
  expect(sent()).toEqual([]);

  // The demo does issue the document and only its answer gets lost. The conflict further down
  // depends on that.
  shift.demo.switches.add({ path: 'dte/issue', lose: 'answer' });
  const button = screen.getByRole('button', { name: 'Emitir boleta' });
  // issueDocument sets its running flag before it first waits, so the second press can't send
  // another request.
  fireEvent.press(button);
  fireEvent.press(button);
  await isReady();
  expect(sent()).toHaveLength(1);
  expect(notices.at(-1)?.description).toMatch(
    `Puede que la boleta de la orden #${order.orderNumber} ya esté emitida`,
  );

  // The note about the missing answer is kept outside the component and has to survive closing the
  // screen.
  screen.unmount();
  open();
  await isReady();
  notices.length = 0;
  // This time the read fails while an unanswered note exists. The toast must still warn of a
  // possible document, but can't name the order, which wasn't read.
  refuse('pos-orders/*', 503);
  press('Emitir boleta');
  await waitFor(() => expect(notices).toHaveLength(1));
  expect(notices[0]?.description).toMatch(/^Puede que la boleta ya esté emitida/);
  await isReady();
  press('Emitir boleta');
  expect(await screen.findByText('¿Emitir la boleta otra vez?')).toBeOnTheScreen();
  // Declining sends nothing and leaves the note as it was, so the next press asks again.
  press('Volver');
  await waitFor(isReady);
  expect(sent()).toEqual([]);

  const issueAgain = async () => {
    press('Emitir boleta');
    fireEvent.press(await screen.findByRole('button', { name: 'Emitir otra vez' }));
  };
  notices.length = 0;
  const words = 'No quedan folios: pedí más en el SII.';
  // A refusal other than DTE_ALREADY_ISSUED puts the earlier note back and shows the words of the
  // service. The first attempt is still undecided after it.
  refuse('dte/issue', 409, { errorCode: 'DTE_NO_FOLIOS', message: words });
  await issueAgain();
  await waitFor(() => expect(notices).toMatchObject([{ description: words }]));
  await waitFor(isReady);
  notices.length = 0;
  // Now the conflict carries the id of the document from the lost answer. The device adopts it
  // without a toast, and the demo still holds a single document.
  shift.demo.settings.conflictsNameTheRecord = true;
  await issueAgain();
  expect(await screen.findByText('Boleta electrónica')).toBeVisible();
  expect(notices).toEqual([]);
  expect(shift.demo.state.taxDocuments.size).toBe(1);
  await screen.findByText('Aceptada por el SII');
  // The sum noted before the first attempt is carried through the conflict, so the device knows
  // what the document states.
  expect(screen.queryByText(/^Puede no cubrir/)).toBeNull();

  // The tax service has rejected it, and so it stays until somebody gets through with it again.
  const [boleta] = shift.demo.state.taxDocuments.values();
  // Changing the record alone reaches no screen; the invalidation below makes the query read it.
  Object.assign(boleta ?? {}, { status: 'REJECTED' });
  await queryClient.invalidateQueries({ queryKey: dteKeys.all });
  await screen.findByRole('button', { name: 'Reintentar emisión' });
  // A failed retry gives one toast and must leave the button there for another try.
  refuse('dte/*/retry', 500);
  press('Reintentar emisión');
  await waitFor(() => expect(notices).toHaveLength(1));
  expect(await screen.findByRole('button', { name: 'Reintentar emisión' })).toBeVisible();
});

// With an id the document itself can be shown. Without one the note holds no id, and a text has to
// tell that a document exists.
it.each([
  [true, 'Boleta electrónica'],
  [false, 'La venta ya tiene una boleta. No se emitió otra. La encontrás en el panel web.'],
])('shows that a colleague was first (named: %s)', async (isNamed, text) => {
  await start();
  shift.demo.settings.conflictsNameTheRecord = isNamed;
  open();
  await isReady();
  const json = buildIssueDteDto(await fetchOrderById(order.id));
  // Posting past the button stands for the colleague: this device gets no note of it, and so
  // doesn't know the sum that was stated.
  await apiClient.post('dte/issue', { json }).json();
  press('Emitir boleta');
  await screen.findByText(text);
  screen.unmount();
  open();
  expect(await screen.findByText(text)).toBeVisible();
  expect(await screen.findByText('Puede no cubrir lo que se agregó después.')).toBeVisible();
  expect(notices).toEqual([]);

  // The service would refuse to show it to somebody without the right.
  await shift.handOver('garzon@boldo.test');
  // Drops the calls made so far, so that the last check sees only what the reopened screen asks
  // for.
  shift.takeCalls();
  screen.unmount();
  open();
  expect(screen.queryByText(text)).toBeNull();
  expect(shift.takeCalls()).toEqual([]);
});

it('tells of what was paid since, and has no document, until the money goes back', async () => {
  await start();
  open();
  await isReady();
  press('Emitir boleta');
  await screen.findByText('Aceptada por el SII');
  const [dish] = order.items;
  if (!dish) throw new Error('Nobody has eaten.');
  const readOrder = () => queryClient.invalidateQueries({ queryKey: orderKeys.detail(order.id) });
  order.status = 'PREPARING';
  // Raises the order by what leaves $3.500 to pay. As long as that is unpaid, no missing document
  // may be reported.
  Object.assign(dish, { quantity: 3, lineTotal: '10500.00' });
  await readOrder();
  expect(screen.queryByText(/^Sin boleta/)).toBeNull();
  payAsColleague(order, 'Débito', balanceOf(order).toNumber());
  await readOrder();
  expect(await screen.findByText('Sin boleta: $3.500')).toBeVisible();
  // Only the payment is refunded here, while the order goes on, so the notice stays but with a
  // reservation.
  Object.assign(order.payments.at(-1) ?? {}, {
    refundedAmount: '3500.00',
    status: 'REFUNDED',
  });
  await readOrder();
  expect(await screen.findByText(/^Sin boleta: \$3\.500, salvo lo que se haya dev/)).toBeVisible();
  // Once the whole sale is refunded, nothing is left to issue for; the document that exists stays
  // visible.
  order.status = 'REFUNDED';
  await readOrder();
  await waitFor(() => expect(screen.queryByText(/^Sin boleta/) === null).toBe(true));
  expect(screen.getByText('Aceptada por el SII')).toBeVisible();

  const [boleta] = shift.demo.state.taxDocuments.values();
  // A rejected document could be retried by its status alone. The refunded order has to keep the
  // button away.
  Object.assign(boleta ?? {}, { status: 'REJECTED' });
  await queryClient.invalidateQueries({ queryKey: dteKeys.all });
  expect(await screen.findByText('Rechazada')).toBeVisible();
  expect(screen.queryByText('Reintentar emisión')).toBeNull();
});

it('opens the PDF at the address that the service tells now', async () => {
  await start();
  // Keeps the test from opening a real link and records the address.
  const openLink = jest.spyOn(externalLinks, 'open').mockResolvedValue();
  open();
  await isReady();
  press('Emitir boleta');
  await screen.findByText('Aceptada por el SII');
  const [boleta] = shift.demo.state.taxDocuments.values();
  press('Ver PDF');
  await waitFor(() =>
    expect(openLink).toHaveBeenCalledWith(expect.stringContaining(`${boleta?.id}`)),
  );
  await screen.findByRole('button', { name: 'Ver PDF', busy: false });
  // The address from the first press is still cached. A failed read must lead to the toast and not
  // to that address, hence one opened link in the end.
  refuse('dte/*/pdf', 404);
  press('Ver PDF');
  await waitFor(() => expect(notices.at(-1)?.title).toBe('PDF no disponible todavía'));
  expect(openLink).toHaveBeenCalledTimes(1);
});

// The 301 notes stay below the 500 that are kept, so the oldest must still be there.
it('knows of a rejected document after a day on which everybody wanted one', () => {
  noteIssue('first', { documentId: 'rejected' });
  for (let guest = 0; guest < 300; guest++) noteIssue(`guest ${guest}`, { documentId: 'accepted' });
  expect(issueOf('first')).toEqual({ documentId: 'rejected' });
});

// Each change happens while the dialog is open. Only the second read of the order, after the
// answer, can notice it.
it.each([
  ['the money went back', () => (order.status = 'REFUNDED'), 'La venta está reembolsada.'],
  [
    'there is more to pay',
    () => {
      order.status = 'PREPARING';
      Object.assign(order.items[0] ?? {}, { quantity: 3, lineTotal: '10500.00' });
    },
    'Primero cobrá los $3.500 que faltan.',
  ],
])('issues nothing once %s, also while people are asked', async (_case, change, reason) => {
  await start();
  // An unanswered note is what brings up the dialog; without it the first read would already
  // decide.
  noteIssue(order.id, { isUnanswered: true });
  open();
  await isReady();
  press('Emitir boleta');
  await screen.findByText('¿Emitir la boleta otra vez?');
  change();
  press('Emitir otra vez');
  await waitFor(() => expect(notices).toMatchObject([{ description: reason }]));
  await waitFor(isReady);
  // Taking the note away tests the other path: no question is asked, and the first read gives the
  // second toast.
  noteIssue(order.id, null);
  press('Emitir boleta');
  await waitFor(() => expect(notices).toHaveLength(2));
  await waitFor(isReady);
  expect(sent()).toEqual([]);
});

it('asks nothing over the next sale', async () => {
  await start();
  noteIssue(order.id, { isUnanswered: true });
  open();
  await isReady();
  // The delay holds back the order until the rerender has removed the button, so the issue finds
  // that people have gone on and shows a toast in place of the dialog.
  shift.demo.switches.add({ path: 'pos-orders/*', delayMs: 100 });
  press('Emitir boleta');
  screen.rerender(<PhoneFrame>{null}</PhoneFrame>);
  await waitFor(() => expect(notices).toHaveLength(1));
  expect(notices[0]?.description).toMatch(/^Del primer intento no llegó la respuesta/);
  expect(screen.queryByText('¿Emitir la boleta otra vez?')).toBeNull();
});

it('reads the settings again at a press, if that failed before', async () => {
  await start();
  // With no settings at all the button is still offered, and the decision moves to the press.
  refuse('branches/*/settings', 403);
  open();
  await isReady();
  // The reading at the press fails as well: that gives a toast and no document, since nobody knows
  // the policy.
  refuse('branches/*/settings', 503);
  press('Emitir boleta');
  await waitFor(() => expect(notices).toHaveLength(1));
  await isReady();
  // This reading succeeds and says NEVER, so nothing is sent and the button disappears.
  shift.setBranch({ boletaPolicy: 'NEVER' });
  press('Emitir boleta');
  await waitFor(() => expect(screen.queryByRole('button') === null).toBe(true));
  expect(sent()).toEqual([]);
});

it.each([
  ['OPTIONAL', 1],
  ['NEVER', 0],
])(
  'goes by the settings that the device knows where they can’t be read again: %s',
  async (boletaPolicy, count) => {
    await start();
    const settings = branchKeys.settings(BRANCHES.center);
    // The old time makes the cached settings stale, so opening the screen reads them again.
    queryClient.setQueryData(settings, { boletaPolicy }, { updatedAt: 1 });
    // Enough refusals for repeated attempts, so the query ends in an error while its cached data
    // stays.
    shift.demo.switches.add({ path: 'branches/*/settings', times: 9, answer: { status: 403 } });
    open();
    await waitFor(() => expect(queryClient.getQueryState(settings)?.status).toBe('error'));
    const buttons = screen.queryAllByRole('button');
    expect(buttons).toHaveLength(count);
    // With cached settings the press doesn't read them again, so OPTIONAL leads to one document
    // although the settings can't be reached.
    for (const button of buttons) fireEvent.press(button);
    await waitFor(() => expect(shift.demo.state.taxDocuments.size).toBe(count));
  },
);
