import { optionsSummary } from './optionsSummary';

const option = (name: string, priceDelta: string | number) => ({ name, priceDelta });

// In the last case the 300 belongs to the fifth option, which isn't named: the lowest surcharge is
// sought among all options, not the first four.
test.each([
  [[], 'Sin opciones todavía'],
  [[option('Tomate', 0), option('Palta', '-200.00')], 'Tomate · Palta'],
  [
    [option('A', 0), option('B', '500.00'), option('C', 0), option('D', 0), option('E', '300.00')],
    'A · B · C · D · +1 más · desde +$300',
  ],
])('of %j it says %p', (options, text) => {
  expect(optionsSummary(options, 4)).toBe(text);
});
