/*
 * Pins down how online orders are shown and handled: their state in the inbox, the message to the
 * customer, when a pickup code may be printed or a balance charged, and what is held for later.
 * The orders are made by hand with just the fields that a rule reads, hence the casts. The current
 * time is an argument where it matters, so no clock is faked.
 */
import { channelMetaData } from './channelMeta';
import { buildCustomerChatUrl, customerChatMessage } from './customerChat';
import { resolveInboxStatus } from './inboxStatus';
import { canChargeOnlineBalance, canPrintOnlinePickupQr } from './onlineOrderActions';
import { isFutureScheduledOrder, scheduledOrderLabel } from './scheduledOrder';
import type { OnlineOrder } from './types';

// The sale decides label and tone, unless the online order is cancelled or on its way. A sale
// state without a tone, such as `ARCHIVED`, falls back on the online status, and an online status
// that is unknown too shows as it came.
it.each([
  ['PENDING', null, 'Sin confirmar', 'pending'],
  ['PAID', 'PENDING', 'Aceptado', 'active'],
  ['PAID', 'PREPARING', 'En cocina', 'active'],
  ['PREPARING', 'COMPLETED', 'Cerrado', 'muted'],
  ['CANCELLED', 'PREPARING', 'Cancelado', 'dead'],
  ['SHIPPED', 'READY', 'En camino', 'active'],
  ['DELIVERED', 'ARCHIVED', 'Entregado', 'done'],
  ['ON_HOLD', null, 'ON_HOLD', 'muted'],
])('an order %s with a sale %s is "%s"', (status, posOrderStatus, label, tone) => {
  const order = { status, posOrderStatus } as OnlineOrder;
  expect(resolveInboxStatus(order)).toEqual({ label, tone });
});

it('greets the customer by name and code, as far as they are known', () => {
  const order = { customerName: ' Ana ', shortCode: 'AB12', total: '8900.00' };
  expect(customerChatMessage(order)).toBe(
    'Hola Ana, te escribo por tu pedido #AB12 (total $8.900).',
  );
  expect(customerChatMessage({ ...order, customerName: '  ', shortCode: null })).toBe(
    'Hola, te escribo por tu pedido (total $8.900).',
  );
  // Nine digits typed with spaces get the country code 56 in front; three digits make no number,
  // so there is no link.
  expect(buildCustomerChatUrl({ ...order, customerPhone: '9 8765 4321' })).toContain('56987654321');
  expect(buildCustomerChatUrl({ ...order, customerPhone: '123' })).toBeNull();
});

it.each([
  ['TAKEAWAY', 'PENDING', undefined, true],
  ['TAKEAWAY', 'PREPARING', 'READY', true],
  ['TAKEAWAY', 'PREPARING', 'DELIVERED', false],
  ['TAKEAWAY', 'CANCELLED', undefined, false],
  ['DINE_IN', 'PENDING', undefined, false],
])('a pickup code for %s, %s, sale %s: %s', (diningMode, status, posOrderStatus, expected) => {
  const order = { diningMode, status, posOrderStatus } as OnlineOrder;
  expect(canPrintOnlinePickupQr(order)).toBe(expected);
});

// "0.00" is well-formed but has no digit above 0. The text with a line break fails because `$`
// without the `m` flag matches only at the very end, and the number 1500 fails for not being text.
it.each([
  ['1500', true],
  ['0.50', true],
  ['0.00', false],
  ['', false],
  ['-5', false],
  ['1.500,00', false],
  ['1500\n', false],
  [1500, false],
])('charges a balance of %p: %s', (balance, expected) => {
  expect(canChargeOnlineBalance(true, balance)).toBe(expected);
  expect(canChargeOnlineBalance(false, balance)).toBe(false);
});

it('holds an order for later, and one whose time is unreadable', () => {
  const now = Date.parse('2026-03-01T12:00:00Z');
  const isHeld = (scheduledAt?: string) => isFutureScheduledOrder({ scheduledAt }, now);
  expect(isHeld()).toBe(false);
  expect(isHeld('2026-03-01T12:00:00Z')).toBe(false);
  expect(isHeld('2026-03-01T12:00:01Z')).toBe(true);
  expect(isHeld('mañana')).toBe(true);
});

it("says when in the business's zone, or that it can't", () => {
  const label = (time: string | null, zone = 'America/Santiago') => scheduledOrderLabel(time, zone);
  // In July, Santiago is four hours behind UTC, so 03:30Z on 1 July still falls on 30 June there.
  expect(label('2026-07-01T03:30:00Z')).toMatch(
    /^Programado: 30.*2026, 23:30 · America\/Santiago$/,
  );
  // Midnight has to read 00:05: the word boundary also rules out a 24:05.
  expect(label('2026-07-01T04:05:00Z')).toMatch(/\b00:05\b/);
  expect(label(null)).toBeNull();
  expect(label('mañana')).toBe('Fecha programada no válida: revisa el pedido');
  expect(label('2026-07-01T03:30:00Z', 'Chile/Nowhere')).toBe(
    'No se pudo interpretar la zona horaria del encargo',
  );

  // The real constructor is kept before the spy replaces it; otherwise the mock would call itself
  // without end.
  const { DateTimeFormat } = Intl;
  jest.spyOn(Intl, 'DateTimeFormat').mockImplementation((locale, options) => {
    if (options?.timeZone === 'America/Coyhaique') throw new RangeError('Unknown time zone');
    return new DateTimeFormat(locale, options);
  });
  // A zone that the device doesn't know still gets its wall time, here three hours behind UTC:
  // 03:30Z reads 00:30.
  expect(label('2026-07-01T03:30:00Z', 'America/Coyhaique')).toMatch(
    /2026, 00:30 · America\/Coyhaique$/,
  );
  jest.restoreAllMocks();
});

it('calls an unknown channel by its own name', () => {
  expect(channelMetaData('QR').label).toBe('QR mesa');
  expect(channelMetaData('WHATSAPP')).toEqual({
    label: 'WHATSAPP',
    icon: 'Store',
    color: '#8A8F98',
  });
});
