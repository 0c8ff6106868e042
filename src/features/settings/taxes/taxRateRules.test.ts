/*
 * Checks the pure rules for tax rates: how a typed percentage is read, which rate counts as the
 * default, how the list is summed up and in what order it is shown.
 */
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import {
  otherDefault,
  parsePercentage,
  sortRates,
  summarizeRates,
  taxHealth,
} from './taxRateRules';

/**
 * The id equals the name, so a name can stand where an id is expected, as in otherDefault(rates,
 * 'IVA').
 */
const rate = (name: string, isDefault: boolean, isActive = true): TaxRate => ({
  id: name,
  name,
  percentage: '19.00',
  isDefault,
  isActive,
});

// '1,234,5' fails because one comma alone becomes a point, leaving '1.234,5', which is no number.
test.each([
  ['19,5', { value: 19.5 }],
  [' 19 ', { value: 19 }],
  ['0', { value: 0 }],
  ['100', { value: 100 }],
  ['19.999', { value: 20 }],
  ['  ', { error: 'El porcentaje es obligatorio.' }],
  ['diez', { error: 'Porcentaje inválido.' }],
  ['1,234,5', { error: 'Porcentaje inválido.' }],
  ['100.5', { error: 'Debe estar entre 0 y 100.' }],
  ['-1', { error: 'Debe estar entre 0 y 100.' }],
])('the percentage %p is read as %p', (text, result) => {
  expect(parsePercentage(text)).toEqual(result);
});

// In the first case an inactive default comes before an active one, and the active one must win.
test.each([
  [
    [rate('Viejo', true, false), rate('IVA', true)],
    'ok',
    'IVA',
    'IVA por defecto 19.00% · 2 tasas',
  ],
  [[rate('Exento', false), rate('IVA', true, false)], 'inactive', 'IVA', '2 tasas'],
  [[rate('Exento', false)], 'missing', undefined, '1 tasa'],
  [[], 'missing', undefined, '0 tasas'],
])('of %j the default rate is %s', (rates, level, name, summary) => {
  const health = taxHealth(rates);
  expect([health.level, health.rate?.name, summarizeRates(rates, health)]).toEqual([
    level,
    name,
    summary,
  ]);
});

it('lists the default first and what is off last', () => {
  const rates = [
    rate('Nada', false, false),
    rate('Único', false),
    rate('Ñuble', false),
    rate('IVA', true, false),
  ];
  // IVA ranks 0 although it is off, the two active rates rank 1 and go by name, and Nada ranks 2.
  expect(sortRates(rates).map(({ name }) => name)).toEqual(['IVA', 'Ñuble', 'Único', 'Nada']);
  expect(otherDefault(rates, 'IVA')).toBeUndefined();
  expect(otherDefault(rates)?.name).toBe('IVA');
});
