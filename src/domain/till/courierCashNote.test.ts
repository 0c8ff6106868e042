import { toDecimal } from '@/core/money/money';
import { courierCashNoted, noteOfCourierCash } from './courierCashNote';

test('the next till reads in the notes what each courier still had', () => {
  const couriers = [
    { name: 'Ana Díaz', kept: '1026190' },
    { name: 'Díaz', kept: '500' },
    { name: 'Rosa', kept: '' },
    { name: 'Eva', kept: '0' },
  ];
  const notes = `Rosa $900 · ${noteOfCourierCash(toDecimal(50_000), couriers)}`;
  const read = ['Ana Díaz', 'Díaz', 'Rosa', 'Eva'].map((name) => courierCashNoted(notes, name));
  expect(read).toEqual([1_026_190, 500, null, 0]);
  expect(courierCashNoted(null, 'Rosa')).toBeNull();
  expect(noteOfCourierCash(toDecimal(50_000), couriers.slice(2, 3))).toBe('');
});
