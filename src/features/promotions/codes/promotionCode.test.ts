/*
 * Checks how typed coupon fields are judged, turned into what is sent, and summed up in one line
 * of text.
 */
import { codeProblem, NEW_CODE, newCode, usesText } from './promotionCode';

// The day runs at UTC-3: it starts at 03:00 UTC and ends 24 hours later less one second, which is
// already 1 April in UTC.
it('holds through its last day, which may be its first', () => {
  const day = '2025-03-31';
  const typed = { ...NEW_CODE, code: 'verano25', maxUsesPerCustomer: '1' };
  const code = newCode('p1', { ...typed, validFrom: day, validTo: day });
  expect(code).toMatchObject({ code: 'VERANO25', maxUses: null, maxUsesPerCustomer: 1 });
  expect(code).toMatchObject({
    validFrom: '2025-03-31T03:00:00.000Z',
    validTo: '2025-04-01T02:59:59.000Z',
  });
});

// ' ABC' is long enough with its four characters, and fails for the blank. 30 February has the
// right form, but no such day exists.
it.each([
  [{ code: 'AB' }, 'Mínimo 3 caracteres'],
  [{ code: ' ABC' }, 'Solo letras, números, guion y guion bajo'],
  [{ code: 'AÑO_25' }, 'Solo letras, números, guion y guion bajo'],
  [{ code: 'ABC', maxUses: '0' }, 'Entero ≥ 1'],
  [{ code: 'ABC', validTo: '2025-02-30' }, 'Fecha inválida'],
  [{ code: 'abc-25', maxUsesPerCustomer: '1' }, null],
])('%j: %s', (typed, problem) => {
  expect(codeProblem({ ...NEW_CODE, ...typed })).toBe(problem);
});

// The first ended some twelve hours before `now`, although both fall on 14 March in UTC.
it.each([
  [{ validTo: '2025-03-14T02:59:59.000Z' }, '3 usos / 10 · vencido'],
  [{ validFrom: '2025-04-01T03:00:00.000Z' }, '3 usos / 10 · desde el 1 abr'],
  [{ isActive: false, maxUses: null }, '3 usos · inactivo'],
  [{}, '3 usos / 10'],
])('%j reads "%s"', (changes, text) => {
  const code = { ...newCode('p1', { ...NEW_CODE, code: 'VERANO', maxUses: '10' }), ...changes };
  const now = Date.parse('2025-03-14T15:00:00.000Z');
  expect(usesText({ ...code, id: 'c1', currentUses: 3 }, now)).toBe(text);
});
