/*
 * Pins down what a crash report may hold and which reporter call an event turns into. The mocked
 * `start` keeps the options that `initCrashReporting` passes and returns a fake reporter, so the
 * tests can call `beforeSend` and `beforeBreadcrumb` themselves. The two tables try `scrubUrl` and
 * `scrubText` on their own; the tests after them look at whole events, the user's context and the
 * choice between capture and breadcrumb.
 */
import { crashReporting } from '@/platform/crashReporting';
import type { CrashReporterOptions } from '@/platform/crashReporting/types';
import {
  initCrashReporting,
  reportClientEvent,
  reportFatalError,
  setCrashContext,
} from './crashReports';
import { scrubText } from './scrubText';
import { scrubUrl } from './scrubUrl';

jest.mock('@/core/config/env', () => ({
  env: { crashReportDsn: 'https://key@reports.example/1', appEnv: 'production' },
}));
jest.mock('@/platform/crashReporting', () => ({ crashReporting: { start: jest.fn() } }));

const reporter = {
  setUser: jest.fn(),
  setTags: jest.fn(),
  addBreadcrumb: jest.fn(),
  captureException: jest.fn(),
  captureError: jest.fn(),
};
let options: CrashReporterOptions;

// Once for the whole file, as every later test relies on the `options` and the reporter caught
// here.
beforeAll(() => {
  jest.mocked(crashReporting.start).mockImplementation((given) => {
    options = given;
    return reporter;
  });
  initCrashReporting();
});

// Forgets the recorded calls but keeps the implementations.
beforeEach(() => jest.clearAllMocks());

// Query values such as `page`, `limit` and `status` stay readable while `code`, `search` or
// `Token` lose theirs, whatever the case of the name. In paths, RUTs, phone numbers and the part
// after `invitations` go, but UUIDs stay. Context decides too: `public/purchase-orders/abc` is
// hidden and `inventory/purchase-orders/7` is not. File names and positions in a stack line must
// survive, or the report couldn't be traced to the code.
test.each([
  ['/join?code=GARZON26&next=/home', '/join?code=[redacted]&next=[redacted]'],
  ['/a?page=1&Token=abc#part', '/a?page=1&Token=[redacted]'],
  [
    'https://api/members?search=%2B56912345678&limit=20',
    'https://api/members?search=[redacted]&limit=20',
  ],
  ['https://api/customers/12.345.678-9/orders', 'https://api/customers/[redacted]/orders'],
  ['https://api/members/+56912345678', 'https://api/members/[redacted]'],
  [
    'https://api/tables/0d3c2f6e-8a51-4c7e-9f0b-2f6f1c9a7b11/orders?status=OPEN',
    'https://api/tables/0d3c2f6e-8a51-4c7e-9f0b-2f6f1c9a7b11/orders?status=OPEN',
  ],
  ['/kds-public/screens/7/ready?t=abc', '/kds-public/screens/7/ready?t=[redacted]'],
  ['https://api/invitations/abc/accept', 'https://api/invitations/[redacted]/accept'],
  ['https://api/invitations/redeem-code', 'https://api/invitations/redeem-code'],
  [
    'https://api/pos-orders/by-token/abc?full=1',
    'https://api/pos-orders/by-token/[redacted]?full=1',
  ],
  ['https://api/inventory/purchase-orders/7', 'https://api/inventory/purchase-orders/7'],
  [
    'at Cart (https://till.cl/_expo/static/js/web/entry-0a1b2c.js:12:3456)',
    'at Cart (https://till.cl/_expo/static/js/web/entry-0a1b2c.js:12:3456)',
  ],
  [
    'https://api/public/purchase-orders/abc/confirm',
    'https://api/public/purchase-orders/[redacted]/confirm',
  ],
])('%s is reported as %s', (url, reported) => {
  expect(scrubUrl(url)).toBe(reported);
});

/**
 * Ids like this one stay in reports, so that a failure can be matched with its order.
 */
const ORDER = '0d3c2f6e-8a51-4c7e-9f0b-2f6f1c9a7b11';

// The first rows hold personal data and codes in many spellings: accents and capitals in an
// address, a RUT with and without dots, a word without digits that counts as a code because
// "código" precedes it. The sentences at the end are both input and expected output. They hold
// look-alikes that must stay, such as the column 2345678, the sum 2833.333333, a timestamp and
// error codes in capitals.
test.each([
  ['El correo "maría.PEÑA@BOLDO.TEST" ya existe', 'El correo "[redacted]" ya existe'],
  ['El RUT 12.345.678-K (o 12345678-9) no calza', 'El RUT [redacted] (o [redacted]) no calza'],
  ['Llamar al +56 9 1234 5678', 'Llamar al [redacted]'],
  ['La tarjeta KOVA-1A2B-3C4D-5E6F venció', 'La tarjeta [redacted] venció'],
  ['No hay kova-1a2b-3c4d-5e6f', 'No hay [redacted]'],
  ['El código GARZONAS o GARZON26 no sirve', 'El código [redacted] o [redacted] no sirve'],
  ['PIN 1357, código: 123456', 'PIN [redacted], código: [redacted]'],
  [
    'No route: /customers/12.345.678-9?search=Ana',
    'No route: /customers/[redacted]?search=[redacted]',
  ],
  ['Bearer eyJhbGciOiJIUzI1NiJ9', 'Bearer [redacted]'],
  ...[
    `Order ${ORDER} answered 409 ORDER_NOT_FULLY_PAID (ERR_HTTP2_PROTOCOL_ERROR)`,
    "Cannot read properties of undefined (reading 'orderId')",
    'Request failed with status code 500 Internal Server Error: GET /pos-orders',
    'Loading https://till.cl/_expo/static/js/web/entry-0a1b2c3d4e5f6a7b8c9d0e1f.js failed.',
    'at pay (address at index.android.bundle:1:2345678)',
    'Minified React error #418; sumó 2833.333333 el 2026-12-26T06:21:40.123Z',
  ].map((sentence) => [sentence, sentence]),
])('of "%s" reports say "%s"', (sentence, reported) => {
  expect(scrubText(sentence)).toBe(reported);
});

// Free text and fields fare differently. The first name within `message` stays, because text is
// searched for patterns and a bare name has none, while `customerName` and `phone` are hidden
// whole. Status, error code, order id and stack trace come through unchanged.
test('a failure keeps its kind, its place and its codes, whatever was thrown', () => {
  const stacktrace = { frames: [{ filename: 'entry-0a1b2c.js', lineno: 12 }] };
  const failure = { type: 'ApiError', value: 'ana@boldo.test no existe', stacktrace };
  const thrown = {
    status: 409,
    errorCode: 'GIFT_CARD_VOID',
    message: 'La tarjeta KOVA-1A2B-3C4D-5E6F de Ana no sirve',
    order: { id: ORDER, status: 'READY', customerName: 'Ana Soto', phone: 56912345678 },
  };
  expect(
    options.beforeSend({
      message: 'auth.token.revoked {"status":401}',
      exception: { values: [failure] },
      extra: { __serialized__: thrown },
    }),
  ).toEqual({
    message: 'auth.token.revoked {"status":401}',
    exception: { values: [{ ...failure, value: '[redacted] no existe' }] },
    extra: {
      __serialized__: {
        ...thrown,
        message: 'La tarjeta [redacted] de Ana no sirve',
        order: { ...thrown.order, customerName: '[redacted]', phone: '[redacted]' },
      },
    },
  });
});

test('reports name nobody but by id, and hold no secret', () => {
  const url = '/invite?token=abc';
  const scrubbed = '/invite?token=[redacted]';
  // Null drops the breadcrumb altogether: console output can hold anything.
  expect(options.beforeBreadcrumb({ category: 'console', message: 'Ana' })).toBeNull();
  expect(options.beforeBreadcrumb({ category: 'navigation', data: { to: url, n: 1 } })).toEqual({
    category: 'navigation',
    data: { to: scrubbed, n: 1 },
  });
  // Labels of buttons can name people, so the attribute is cut and the bare selector remains.
  const message = 'div > button[aria-label="Autoriza Ana Soto"]';
  expect(options.beforeBreadcrumb({ category: 'ui.click', message })).toEqual({
    category: 'ui.click',
    message: 'div > button',
  });
  const user = { id: '7', email: 'ana@boldo.test', username: 'ana', ip_address: '10.0.0.7' };
  // The long browser version looks much like a phone number, and yet has to stay.
  const browser = { 'User-Agent': 'Mozilla/5.0 (X11; Linux x86_64) Chrome/143.0.7499.192' };
  const headers = { Referer: url, ...browser };
  expect(options.beforeSend({ request: { url, headers }, user })).toEqual({
    request: { url: scrubbed, headers: { Referer: scrubbed, ...browser } },
    user: { id: '7' },
  });
  // Nobody signed in becomes null for the reporter, which clears the user set before. A missing
  // tenant is sent as "none", so that the tag doesn't keep its old value.
  setCrashContext({ userId: undefined, tenantId: null, branchId: 'center' });
  expect(reporter.setUser).toHaveBeenCalledWith(null);
  expect(reporter.setTags).toHaveBeenCalledWith({ tenant: 'none', branch: 'center' });
});

test('failures are captured, the rest leads up to them', () => {
  const error = new Error('Full');
  // An event of level `error` is captured: as the exception when it brings one, otherwise as its
  // name followed by its data in JSON. A warning only leaves a breadcrumb.
  reportClientEvent({ level: 'error', event: 'auth.token.persist_failed', error });
  reportClientEvent({ level: 'error', event: 'auth.token.revoked', data: { status: 401 } });
  reportClientEvent({ level: 'warn', event: 'auth.refresh.failed' });
  // Something thrown that is no `Error` gets wrapped in one, and the component stack travels as a
  // breadcrumb.
  reportFatalError('text', 'in Screen');
  expect(reporter.captureException.mock.calls).toEqual([[error], [new Error('text')]]);
  expect(reporter.captureError).toHaveBeenCalledWith('auth.token.revoked {"status":401}');
  expect(reporter.addBreadcrumb.mock.calls).toMatchObject([
    [{ category: 'client', level: 'warning', message: 'auth.refresh.failed' }],
    [{ level: 'error', message: 'componentStack', data: { componentStack: 'in Screen' } }],
  ]);
  // This outlives `clearAllMocks`, so a test placed after this one would still get the throwing
  // reporter.
  reporter.captureException.mockImplementation(() => {
    throw new Error('The reporter is broken');
  });
  // Reporting happens while the app is already failing, so an error of its own must not come on
  // top.
  expect(() => reportFatalError(error, null)).not.toThrow();
});
