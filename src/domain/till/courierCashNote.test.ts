/*
 * Writes couriers' cash into closing notes and reads it back, which holds both directions to the
 * same wording.
 */
import { toDecimal } from '@/core/money/money';
import { courierCashNoted, isCourierCashUnchecked, noteOfCourierCash } from './courierCashNote';

/**
 * One name ends another: Díaz must not get the sum of Ana Díaz.
 */
const COURIERS = [
  { name: 'Ana Díaz', kept: '1026190' },
  { name: 'Díaz', kept: '500' },
  { name: 'Rosa', kept: '' },
  { name: 'Eva', kept: '0' },
];

test.each([
  ['seen', true],
  ['not seen', false],
])(
  'the next till reads in the notes what each courier still had: accounts %s',
  (_case, isChecked) => {
    // The heading may also be typed by hand. Only what follows the last one counts: Díaz reads
    // 500, not 7.
    const typed = 'Rosa $900, el resto lo tenían repartidores: Díaz $7';
    const notes = `${typed} · ${noteOfCourierCash(toDecimal(50_000), COURIERS, isChecked)}`;
    const read = COURIERS.map(({ name }) => courierCashNoted(notes, name));
    expect(read).toEqual([1_026_190, 500, null, 0]);
    expect(isCourierCashUnchecked(notes)).toBe(!isChecked);
  },
);

test('nothing is noted where nobody said anything', () => {
  expect(courierCashNoted(null, 'Rosa')).toBeNull();
  expect(noteOfCourierCash(toDecimal(50_000), COURIERS.slice(2, 3), true)).toBe('');
});
