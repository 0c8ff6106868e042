/*
 * Checks the way of a surcharge from the stored record to the form's text and back to what is
 * sent, including the refusals in words.
 */
import { readSurcharge, surchargeChanges, surchargeFields } from './surchargeFields';

const typed = { ...surchargeFields(null), enabled: true };

test.each([
  ['FIXED', '1.500', 1500],
  ['FIXED', '', 'Ingresá el valor del recargo.'],
  ['PERCENT', '2.5', 2.5],
  ['PERCENT', '0', 'Ingresá el valor del recargo.'],
  ['PERCENT', 'dos', 'Ingresá el valor del recargo.'],
  ['PERCENT', '1500', 'Un porcentaje no puede pasar de 100.'],
] as const)('a surcharge %s of "%s"', (mode, value, expected) => {
  // The dot parts thousands in a fixed "1.500" but decimals in a percentage of "2.5". "dos"
  // becomes NaN, which is not above 0 and so gets the same refusal as "0".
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
  // surchargeEnabled is missing, so the fields start switched off; the cents of 1500.40 are
  // dropped from the text.
  const stored = {
    surchargeMode: 'FIXED',
    surchargeValue: '1500.40',
    surchargeLabel: 'Tarjeta',
  } as const;
  expect(surchargeFields(stored)).toMatchObject({ value: '1500', label: 'Tarjeta' });
  expect(surchargeFields({ surchargeMode: 'PERCENT', surchargeValue: '2.50' }).value).toBe('2.5');
  expect(surchargeFields({ ...stored, surchargeEnabled: true }).enabled).toBe(true);
  const off = { ...surchargeFields(stored), label: ' ' };
  // A blank label is sent as null only where a stored one has to go. With no record it is left
  // out.
  expect(readSurcharge(off, stored)).toMatchObject({ surchargeValue: 0, surchargeLabel: null });
  expect(readSurcharge({ ...off, value: '' }, stored)).toMatchObject({ surchargeValue: 0 });
  expect(readSurcharge(off, null)).not.toHaveProperty('surchargeLabel');
});

const MODE = { surchargeMode: 'PERCENT', surchargeValue: 3 } as const;
const CHOICES = { surchargeApplication: 'POST_TAX', surchargeIsTaxable: false } as const;
/**
 * Its "0.00" shows as an empty field and compares as 0.
 */
const FREE = { surchargeEnabled: false, surchargeMode: 'PERCENT', surchargeValue: '0.00' } as const;

test.each([
  ['no record yet', null, { surchargeEnabled: true, ...MODE, ...CHOICES }],
  ['neither choice', FREE, { surchargeEnabled: true, ...MODE, ...CHOICES }],
  [
    'one of them',
    { ...FREE, surchargeApplication: 'PRE_TAX', surchargeIsTaxable: null as never },
    { surchargeEnabled: true, ...MODE, surchargeIsTaxable: false },
  ],
  ['both', { ...FREE, ...CHOICES }, { surchargeEnabled: true, ...MODE }],
] as const)(
  'a first surcharge goes out with what the branch lacks: it has %s',
  (_has, stored, sent) => {
    // Against FREE only the value differs, 0 to 3, yet the mode is expected too, because the two
    // go out together. A null choice counts as lacking, while a stored PRE_TAX that nobody touched
    // stays out.
    const fields = { ...surchargeFields(stored), enabled: true, value: '3' };
    expect(surchargeChanges(fields, stored)).toEqual(sent);
  },
);
