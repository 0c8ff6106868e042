/*
 * Runs the demo service on a real port and checks it from outside, over HTTP and sockets, while
 * reaching into its state, clock and switches to set up a case. One server serves the whole run.
 * Before each test it is reset and the cashier signs in again, so no test sees the orders, faults
 * or clock changes of another. The small helpers send requests as that cashier, and a test that
 * needs someone else signs in by itself.
 */
import { io } from 'socket.io-client';
import { placeOnlineOrder } from './flows/guests';
import { countByBranch } from './seed/branchStock';
import { BRANCHES, RESTAURANT } from './seed/businesses';
import { componentId, optionId, paymentMethodId, productId, variantId } from './seed/catalog';
import { itemId } from './seed/inventory';
import { SAMPLE_PASSWORD } from './seed/people';
import { stationId } from './seed/stations';
import { taxRateId } from './seed/taxRates';
import { SAMPLE_TILL } from './seed/tills';
import { type Demo, startDemo } from './startDemo';

type Fields = Record<string, unknown>;
type Session = {
  accessToken: string;
  refreshToken: string;
  user: { id: string; tenantId: string };
};

/**
 * The object stays the same for the whole run, but a reset replaces its `state`. Read `demo.state`
 * inside a test and don't keep it across tests.
 */
let demo: Demo;
let cashier: Session;

beforeAll(async () => {
  // A short life lets the tests outlive a token by moving the clock 61 seconds. A reset keeps this
  // value, because it builds the settings from the same options.
  demo = await startDemo({ accessTokenSeconds: 60 });
});
afterAll(() => demo.close());
beforeEach(async () => {
  // Must come before the sign-in: it empties the state, and the sign-ins with it, so an earlier
  // session would be gone.
  demo.reset();
  cashier = (await signIn('caja@boldo.test')) as Session;
});

/**
 * Sends one request for the center branch. Without a body none is sent, and error statuses are
 * returned like the others, so only a broken connection rejects.
 */
async function call(method: string, path: string, { token = '', body }: Fields = {}) {
  const response = await fetch(`${demo.apiUrl}/${path}`, {
    method,
    headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center },
    ...(body !== undefined && { body: JSON.stringify(body) }),
  });
  // Read as text first, because parsing an empty body as JSON would throw.
  const text = await response.text();
  const fields: Fields = text ? JSON.parse(text) : {};
  return { status: response.status, headers: response.headers, fields };
}

async function signIn(email: string, path = 'auth/login'): Promise<Fields> {
  const { status, fields } = await call('POST', path, {
    body: { email, password: SAMPLE_PASSWORD },
  });
  // The HTTP status gets a name of its own because some answers carry a `status` field, such as
  // "mfa_required", which would overwrite it.
  return { httpStatus: status, ...fields };
}

/**
 * Looks up `cashier` when called, so it uses the session of the running test.
 */
const post = (path: string, body?: Fields) =>
  call('POST', path, { token: cashier.accessToken, body });

const completo = {
  productId: productId('Completo italiano'),
  unitPrice: '3500.00',
  quantity: 2,
};
/**
 * A function, since the cashier's id is known only after the sign-in. `offlineId` is what the
 * service recognises a repeated sale by, so different sales in one test need different ones.
 */
const sale = (offlineId: string, item: Fields = completo) => ({
  sessionId: SAMPLE_TILL,
  waiterId: cashier.user.id,
  channel: 'POS',
  diningMode: 'TAKEAWAY',
  offlineId,
  items: [item],
});

// Only the fields named in a row are compared. The same unverified person gets a 401 from one path
// and a status to act on from the other.
test.each([
  ['auth/login', 'caja@boldo.test', { httpStatus: 200, taxRate: 19 }],
  ['auth/login', 'socia@boldo.test', { status: 'select_workspace' }],
  ['auth/login', 'mfa@boldo.test', { status: 'mfa_required' }],
  ['auth/login', 'pendiente@boldo.test', { httpStatus: 401, message: 'EMAIL_NOT_VERIFIED' }],
  ['auth/login', 'bloqueada@boldo.test', { httpStatus: 423 }],
  ['auth/login', 'nadie@boldo.test', { httpStatus: 401, message: 'Invalid credentials' }],
  ['account/login', 'caja@boldo.test', { businesses: [expect.anything()] }],
  ['account/login', 'pendiente@boldo.test', { status: 'verification_required' }],
  ['account/login', 'plataforma@kova.test', { errorCode: 'ACCOUNT_PLATFORM_ADMIN' }],
])('%s answers %s', async (path, email, expected) => {
  expect(await signIn(email, path)).toMatchObject(expected);
});

test('an access token lives as long as it should, and a refresh whose answer was lost can be repeated', async () => {
  const me = (token: unknown) => call('GET', 'auth/me/permissions', { token });
  const refresh = (refreshToken: unknown) =>
    call('POST', 'auth/refresh', { body: { refreshToken } });

  expect((await me(cashier.accessToken)).status).toBe(200);
  // One second past the 60 that the token lives.
  demo.clock.set(new Date(demo.clock.now().getTime() + 61_000));
  expect((await me(cashier.accessToken)).fields).toMatchObject({ errorCode: 'TOKEN_EXPIRED' });

  // The answer is dropped, as if it had been lost on the way. The next line sends the same token
  // again and must still be answered.
  await refresh(cashier.refreshToken);
  const renewed = (await refresh(cashier.refreshToken)).fields;
  expect((await me(renewed.accessToken)).status).toBe(200);
  // Using the successor is what ends the first token, so the 401 below holds only after this step.
  expect((await refresh(renewed.refreshToken)).status).toBe(200);
  expect((await refresh(cashier.refreshToken)).status).toBe(401);
});

test('a sale that is sent twice exists, is discounted and is paid once', async () => {
  const created = await post('pos-orders', sale('sale-1'));
  // Two at 3500 make 7000 with the tax inside: 7000 − 7000 / 1.19 = 1117.65.
  expect(created.fields).toMatchObject({ total: '7000.00', taxTotal: '1117.65' });
  expect(await post('pos-orders', sale('sale-1'))).toMatchObject({
    status: 409,
    fields: { errorCode: 'ORDER_DUPLICATE_OFFLINE_ID' },
  });

  const order = `pos-orders/${created.fields.id}`;
  const discount = { type: 'DISCOUNT', mode: 'PERCENT', value: 10, offlineId: 'discount-1' };
  await post(`${order}/adjustments`, discount);
  // A repeated discount is answered with 200, unlike a repeated sale or payment. That it counted
  // once shows in the total: 7000 less 10 percent is 6300.
  expect((await post(`${order}/adjustments`, discount)).status).toBe(200);

  const payment = {
    paymentMethodId: paymentMethodId('Efectivo'),
    amount: 6300,
    offlineId: 'payment-1',
  };
  // 7000 is more than the 6300 due. It has its own `offlineId`, so the proper payment below isn't
  // taken for a repeat of it.
  const excess = { ...payment, amount: 7000, offlineId: 'payment-0' };
  expect((await post(`${order}/payments`, excess)).fields.errorCode).toBe('POS_PAYMENT_OVERPAY');
  const { id } = (await post(`${order}/payments`, payment)).fields;
  expect((await post(`${order}/payments`, payment)).fields.errorCode).toBe(
    'PAYMENT_DUPLICATE_OFFLINE_ID',
  );
  await post(`${order}/payments/${id}/complete`);
  expect((await post(`${order}/payments/${id}/complete`)).fields.errorCode).toBe(
    'PAYMENT_NOT_PENDING',
  );
  // Read afresh from the service, to see that the repeats above left no trace in the sums.
  expect((await call('GET', order, { token: cashier.accessToken })).fields).toMatchObject({
    status: 'COMPLETED',
    total: '6300.00',
    amountPaid: '6300.00',
  });
});

test('free choices go to the first ones, whichever group they come from', async () => {
  const options = [
    optionId('Agregados', 'Palta'),
    optionId('Agregados', 'Queso'),
    optionId('Salsas', 'Pebre'),
  ].map((modifierOptionId) => ({ modifierOptionId }));
  const churrasco = {
    ...completo,
    productId: productId('Churrasco italiano'),
    unitPrice: '8500.00',
  };
  const { fields } = await post('pos-orders', sale('sale-2', { ...churrasco, options }));
  // Two at 8500 make 17000, so the three options add 500 to each sandwich.
  expect(fields.total).toBe('18000.00');
});

test('a fault hits the calls it names, before or after the work, and then no more', async () => {
  // The request is lost before the work: the caller sees a failure and no order exists.
  demo.switches.add({ method: 'POST', path: 'pos-orders', lose: 'request' });
  await expect(post('pos-orders', sale('lost-before'))).rejects.toThrow();
  expect(demo.state.orders.size).toBe(0);

  // Here the answer is lost after the work. The caller sees the same failure, yet the order has
  // been made.
  demo.switches.add({ method: 'POST', path: 'pos-orders', lose: 'answer' });
  await expect(post('pos-orders', sale('lost-after'))).rejects.toThrow();
  expect(demo.state.orders.size).toBe(1);

  const headers = { 'Retry-After': '7' };
  // The star stands for the order's id. The plain sale on the next line doesn't match this path
  // and goes through.
  demo.switches.add({ path: 'pos-orders/*/complete', answer: { status: 429, headers } });
  expect((await post('pos-orders', sale('fine'))).status).toBe(201);
  const refused = await post('pos-orders/1/complete');
  expect([refused.status, refused.headers.get('Retry-After')]).toEqual([429, '7']);
  // The fault is used up, so the service itself answers now, and it knows no order "1".
  expect((await post('pos-orders/1/complete')).status).toBe(404);

  const fault = { path: 'pos-orders', stepUpCode: '123456' };
  // This one is set through the control route, as a program outside this process would do it.
  await fetch(`${demo.url}/demo/faults`, { method: 'POST', body: JSON.stringify(fault) });
  expect((await post('pos-orders', sale('guarded'))).status).toBe(428);

  const sent = demo.switches.received.filter(({ path }) => path === 'pos-orders');
  // The lost calls are on record too, but without a status, whichever side of the work they were
  // lost on.
  expect(sent.map(({ status }) => status)).toEqual([undefined, undefined, 201, 428]);
});

test('a missing grant is named', async () => {
  const { accessToken: token } = (await signIn('nuevo@boldo.test')) as Session;
  const { status, fields } = await call('POST', 'pos-sessions', { token, body: {} });
  expect(status).toBe(403);
  // The answer names the missing grant and says that it counts per branch, so the app can tell the
  // person what to ask for.
  expect(fields.permission).toMatchObject({ missing: ['POS_OPEN_SESSION'], branchScoped: true });
});

test('who joined the room of a business hears of its events until the line is cut', async () => {
  const socket = io(`${demo.url}/realtime`, { auth: { token: cashier.accessToken } });
  // Hears one event only, and only if it comes after this call. Each promise is therefore made
  // before the step that sets off its event.
  const next = (event: string) => new Promise((resolve) => socket.once(event, resolve));
  await next('connect');
  // Waits for the server's word that the room is joined. An order placed sooner could be announced
  // before anyone listens.
  await socket.emitWithAck('join_tenant', cashier.user.tenantId);
  const heard = next('online:new_order');
  // Called directly in this process, since the demo is itself the service that the flow works on.
  placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  expect(await heard).toMatchObject({ customerName: 'Francisca Tapia', total: '7900.00' });

  const cut = next('disconnect');
  demo.realtime.dropLinks('network');
  expect(await cut).toBe('transport close');
  // After a lost connection the client tries to connect again by itself, which would go on beyond
  // the test.
  socket.close();
});

test('a socket with an expired token is told so and sent away', async () => {
  demo.clock.set(new Date(demo.clock.now().getTime() + 61_000));
  const socket = io(`${demo.url}/realtime`, { auth: { token: cashier.accessToken } });
  const next = (event: string) => new Promise((resolve) => socket.once(event, resolve));
  // Both listeners are set at once, because the disconnect may follow the error before a second
  // `await` gets its turn.
  const heard = Promise.all([next('auth_error'), next('disconnect')]);
  expect(await heard).toEqual([{ reason: 'expired' }, 'io server disconnect']);
  socket.close();
});

test('a pickup display hears of its station until its link is renewed', async () => {
  const { accessToken: token } = (await signIn('duena@boldo.test')) as Session;
  const link = `kds-screens/${stationId('Cocina')}/display-token`;
  // The display has no account: it signs in with the token kept in its screen's row, which is
  // found by the station's id.
  const { displayToken } = demo.state.kdsScreens.get(stationId('Cocina')) ?? {};
  const socket = io(`${demo.url}/realtime`, { auth: { displayToken } });
  const next = (event: string) => new Promise((resolve) => socket.once(event, resolve));
  await next('connect');
  const changed = next('kds:display_changed');
  await post('pos-orders', sale('for the display'));
  await changed;

  const heard = Promise.all([next('auth_error'), next('disconnect')]);
  // Renewing the link puts an end to the old token, and the socket opened with it is sent away at
  // once.
  await call('POST', `${link}/rotate`, { token });
  expect(await heard).toEqual([{ reason: 'invalid' }, 'io server disconnect']);
  socket.close();
});

const findProduct = (name: string) => demo.state.products.get(productId(name));

test.each([
  ['hidden', { isActive: false }, 'PRODUCT_NOT_AVAILABLE_AT_BRANCH'],
  ['sold online only', { salesChannel: 'COMMERCE' }, 'PRODUCT_ONLINE_ONLY'],
])('a till can sell no product that is %s', async (_case, changes, errorCode) => {
  // Changes the live record in place, and the next reset discards it. Were the product not found,
  // the change would go to a throwaway object and the expectation would fail.
  Object.assign(findProduct('Completo italiano') ?? {}, changes);
  expect(await post('pos-orders', sale('off'))).toMatchObject({
    status: 409,
    fields: { errorCode },
  });
});

test('a combo uses up what its parts are made of and what it adds, and what is exempt carries no tax', async () => {
  // One recipe belongs to a part of the combo and the other to the combo itself, so the test can
  // tell the two sources apart.
  for (const [id, product, item, quantityRequired] of [
    ['l1', 'Ensalada chilena', 'Palta', '0.2'],
    ['l2', 'Colación', 'Pan frica', '1'],
  ] as const) {
    const line = { id, tenantId: RESTAURANT, quantityRequired, wasteFactor: '0' };
    const ids = { variantId: variantId(product), inventoryItemId: itemId(item) };
    demo.state.recipeLines.set(id, { ...line, ...ids });
    Object.assign(demo.state.variants.get(ids.variantId) ?? {}, { trackInventory: true });
  }
  const stockOf = (item: string) =>
    Number(demo.state.inventoryItems.get(itemId(item))?.quantityOnHand);
  // Taken before any order, so the figures at the end also show that the two refused orders used
  // up nothing.
  const [avocado, bread] = [stockOf('Palta'), stockOf('Pan frica')];
  Object.assign(findProduct('Colación') ?? {}, { taxRateId: taxRateId(RESTAURANT, 'Exento') });
  const branch = demo.state.branches.get(BRANCHES.center);
  // Makes stock fall as soon as the order is placed, so the test needs no payment.
  Object.assign(branch?.settings ?? {}, { inventoryDeductionTrigger: 'ON_ORDER' });
  const combo = { productId: productId('Colación'), unitPrice: '9900.00', quantity: 1 };
  const bundleComponentSelections = ['Charquicán', 'Agua mineral'].map((part) => ({
    bundleItemId: componentId('Colación', part),
  }));
  expect((await post('pos-orders', sale('bare', combo))).fields).toMatchObject({
    errorCode: 'BUNDLE_GROUP_SELECTION_INVALID',
  });
  // A size that the office has switched off isn't sold within a combo either.
  const still = variantId('Agua mineral', 'Sin gas');
  // Only the second part, the water, gets a size.
  const withSize = bundleComponentSelections.map((part, index) =>
    index === 1 ? { ...part, selectedVariantId: still } : part,
  );
  Object.assign(demo.state.variants.get(still) ?? {}, { isActive: false });
  expect(
    (await post('pos-orders', sale('off', { ...combo, bundleComponentSelections: withSize })))
      .fields,
  ).toMatchObject({ errorCode: 'BUNDLE_GROUP_SELECTION_INVALID' });
  const { fields } = await post(
    'pos-orders',
    sale('combo', { ...combo, bundleComponentSelections }),
  );
  expect(fields).toMatchObject({ total: '9900.00', taxTotal: '0.00' });
  // Compared loosely, as 0.2 has no exact binary form.
  expect(stockOf('Palta')).toBeCloseTo(avocado - 0.2);
  expect(stockOf('Pan frica')).toBe(bread - 1);
});

test('where each branch counts for itself, a sale empties only the shelf of the branch that sells', async () => {
  countByBranch(demo.state, RESTAURANT);
  // Holds the rows themselves and not copies, so later checks on them see what the service changed
  // in place.
  const shelves = [BRANCHES.center, BRANCHES.beach].map((branchId) =>
    [...demo.state.branchStock.values()].find(
      (shelf) => shelf.branchId === branchId && shelf.variantId === variantId('Completo italiano'),
    ),
  );
  for (const shelf of shelves) Object.assign(shelf ?? {}, { quantityOnHand: '24' });
  const branch = demo.state.branches.get(BRANCHES.center);
  // Only the center branch gets these settings, and it is the one that `call` names in its header.
  Object.assign(branch?.settings ?? {}, {
    inventoryDeductionTrigger: 'ON_ORDER',
    inventoryBlockOnInsufficient: true,
  });
  const { fields } = await post('pos-orders', sale('two'));
  // The sale is of two, so 24 becomes 22 here and the beach keeps its 24.
  expect(shelves.map((shelf) => shelf?.quantityOnHand)).toEqual(['22', '24']);
  await call('POST', `pos-orders/${fields.id}/cancel`, { token: cashier.accessToken, body: {} });
  expect(shelves[0]?.quantityOnHand).toBe('24');

  // One is left for a sale of two, which the blocking setting must refuse.
  Object.assign(shelves[0] ?? {}, { quantityOnHand: '1' });
  expect((await post('pos-orders', sale('more'))).fields.errorCode).toBe('INSUFFICIENT_STOCK');
});

test('products are found without their accents', async () => {
  const search = (text: string) =>
    call('GET', `products?search=${text}`, { token: cashier.accessToken });
  // The list must match in length too, so exactly one product may be found.
  expect((await search('colacion')).fields).toMatchObject({ items: [{ name: 'Colación' }] });
});

test('a port in use is passed over', async () => {
  // Starts looking at the taken port and moves up from there. This second server has to be closed
  // here, since `afterAll` knows only the first.
  const second = await startDemo({ port: demo.port });
  expect(second.port).toBeGreaterThan(demo.port);
  await second.close();
  await expect(startDemo({ port: demo.port, exactPort: true })).rejects.toThrow('in use');
});
