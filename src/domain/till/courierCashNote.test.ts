import { toDecimal } from '@/core/money/money';
import { courierCashNoted, noteOfCourierCash, uncheckedCashNoted } from './courierCashNote';

const COURIERS = [
  { name: 'Ana Díaz', kept: '1026190' },
  { name: 'Díaz', kept: '500' },
  { name: 'Rosa', kept: '' },
  { name: 'Eva', kept: '0' },
];

test.each([
  ['seen', true, 0],
  ['not seen', false, 1_026_690],
])(
  'the next till reads in the notes what each courier still had: accounts %s',
  (_case, isChecked, unchecked) => {
    const typed = 'Rosa $900, el resto lo tenían repartidores: Díaz $7';
    const notes = `${typed} · ${noteOfCourierCash(toDecimal(50_000), COURIERS, isChecked)}`;
    const read = COURIERS.map(({ name }) => courierCashNoted(notes, name));
    expect(read).toEqual([1_026_190, 500, null, 0]);
    expect(uncheckedCashNoted(notes)).toBe(unchecked);
  },
);

test('nothing is noted where nobody said anything', () => {
  expect(courierCashNoted(null, 'Rosa')).toBeNull();
  expect(noteOfCourierCash(toDecimal(50_000), COURIERS.slice(2, 3), true)).toBe('');
});
