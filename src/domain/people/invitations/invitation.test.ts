/*
 * Checks the status, label and expiry text of invitations against a fixed moment passed in as
 * `now`, so the results don't depend on the clock. The tables centre on precedence and on the
 * edges between spans.
 */
import { invitationExpiry, invitationStatus, invitationStatusDisplay } from './invitationStatus';

const NOW = Date.parse('2026-03-10T15:00:00Z');
const HOUR = 3_600_000;
const after = (hours: number) => new Date(NOW + hours * HOUR).toISOString();

// A status text beats the dates, a revocation beats an acceptance, and an acceptance beats an
// expiry. CANCELLED has no display of its own, so it shows the pending one.
it.each([
  [{ status: 'revoked', acceptedAt: after(-1) }, 'REVOKED', 'Revocada'],
  [{ status: 'CANCELLED' }, 'CANCELLED', 'Pendiente'],
  [{ status: '', revokedAt: after(-1), acceptedAt: after(-2) }, 'REVOKED', 'Revocada'],
  [{ acceptedAt: after(-50), expiresAt: after(-1) }, 'ACCEPTED', 'Aceptada'],
  [{ expiresAt: after(-1) }, 'EXPIRED', 'Expirada'],
  [{ expiresAt: 'pronto' }, 'PENDING', 'Pendiente'],
  [{}, 'PENDING', 'Pendiente'],
])('an invitation with %j is %s', (facts, status, label) => {
  // The facts come last so that they replace these defaults, under which an invitation is pending.
  const invitation = { acceptedAt: null, expiresAt: after(24), ...facts };
  expect(invitationStatus(invitation, NOW)).toBe(status);
  expect(invitationStatusDisplay(status).label).toBe(label);
});

it.each([
  [48, 'vence en 2 días', false],
  [47.9, 'vence en 1 día', false],
  [24, 'vence en 1 día', false],
  [23.9, 'vence en 23 h', true],
  [1, 'vence en 1 h', true],
  [0.9, 'vence en menos de 1 h', true],
  [0, 'venció hoy', false],
  [-23.9, 'venció hoy', false],
  [-24, 'venció ayer', false],
  [-50, 'venció hace 2 días', false],
])('with %p hours left it says "%s"', (hours, label, urgent) => {
  expect(invitationExpiry(after(hours), NOW)).toEqual({ label, urgent, expired: hours <= 0 });
});
