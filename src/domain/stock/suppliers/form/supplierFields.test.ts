import type { Supplier } from '../types';
import { readSupplier, supplierFields } from './supplierFields';

const fields = supplierFields({ name: 'Molino', email: 'a@b.cl', leadTimeDays: 0 } as Supplier);
const onlyName = { ...fields, email: ' ', leadTimeDays: '' };

test.each([
  [{ name: ' ' }, 'Requerido'],
  [{ email: 'a.b.cl' }, 'Email inválido'],
  [{ phone: '9'.repeat(41) }, 'Máximo 40 caracteres'],
  [{ leadTimeDays: '400' }, 'El lead time va de 0 a 365 días'],
  [
    { email: '', phone: ' 22 ' },
    { name: 'Molino', phone: '22', leadTimeDays: 0 },
  ],
])('with %j the form gives %j', (changes, input) => {
  expect(readSupplier({ ...fields, ...changes }, true)).toEqual(input);
});

it('clears what was emptied, and leaves out what a new supplier lacks', () => {
  expect(readSupplier(onlyName, true)).toEqual({ name: 'Molino' });
  expect(readSupplier(onlyName, false)).toMatchObject({ email: null, leadTimeDays: null });
});
