import { readSurcharge, surchargeFields } from './surchargeFields';

const typed = { ...surchargeFields(null), enabled: true };

test.each([
  ['FIXED', '1.500', 1500],
  ['FIXED', '', 'Ingresá el valor del recargo.'],
  ['PERCENT', '2.5', 2.5],
  ['PERCENT', '0', 'Ingresá el valor del recargo.'],
  ['PERCENT', 'dos', 'Ingresá el valor del recargo.'],
  ['PERCENT', '1500', 'Un porcentaje no puede pasar de 100.'],
] as const)('a surcharge %s of "%s"', (mode, value, expected) => {
  const read = readSurcharge({ ...typed, mode, value }, null);
  expect(typeof read === 'string' ? read : read.surchargeValue).toBe(expected);
});

test('what is typed for a method that costs nothing extra yet is a percentage', () => {
  expect(readSurcharge({ ...typed, value: '3' }, null)).toMatchObject({
    surchargeMode: 'PERCENT',
    surchargeValue: 3,
  });
});

test('a stored surcharge is held as its field holds it, and its label can be taken away', () => {
  const stored = {
    surchargeMode: 'FIXED',
    surchargeValue: '1500.40',
    surchargeLabel: 'Tarjeta',
  } as const;
  expect(surchargeFields(stored)).toMatchObject({ value: '1500', label: 'Tarjeta' });
  expect(surchargeFields({ surchargeMode: 'PERCENT', surchargeValue: '2.50' }).value).toBe('2.5');
  expect(surchargeFields({ ...stored, surchargeEnabled: true }).enabled).toBe(true);
  const off = { ...surchargeFields(stored), label: ' ' };
  expect(readSurcharge(off, stored)).toMatchObject({ surchargeValue: 0, surchargeLabel: null });
  expect(readSurcharge({ ...off, value: '' }, stored)).toMatchObject({ surchargeValue: 0 });
  expect(readSurcharge(off, null)).not.toHaveProperty('surchargeLabel');
});
