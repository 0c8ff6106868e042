/*
 * Checks how the typed supplier fields become the input to send, or the first problem found. The
 * cases start from one stored supplier turned into form texts and change a few of them.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import type { Supplier } from '../types';
import { readSupplier, supplierFields } from './supplierFields';

/**
 * The lead time of 0 shows that zero counts as a value and not as missing.
 */
const stored = { name: 'Molino', email: 'a@b.cl', leadTimeDays: 0 } as Supplier;
const fields = supplierFields(stored);
const onlyName = { ...fields, email: ' ', leadTimeDays: '' };

// The last row gives no supplier, so the emptied email is undefined, which `toEqual` treats like
// an absent key.
test.each([
  [{ name: ' ' }, new FieldProblem('Nombre', 'Requerido')],
  [{ email: 'a.b.cl' }, new FieldProblem('Email', 'Email inválido')],
  [{ phone: '9'.repeat(41) }, new FieldProblem('Teléfono', 'Máximo 40 caracteres')],
  [{ leadTimeDays: '400' }, new FieldProblem('Lead time', 'El lead time va de 0 a 365 días')],
  [
    { email: '', phone: ' 22 ' },
    { name: 'Molino', phone: '22', leadTimeDays: 0 },
  ],
])('with %j the form gives %j', (changes, input) => {
  expect(readSupplier({ ...fields, ...changes })).toEqual(input);
});

it('clears what was emptied, and leaves out what a new supplier lacks', () => {
  expect(readSupplier(onlyName)).toEqual({ name: 'Molino' });
  expect(readSupplier(onlyName, stored)).toMatchObject({ email: null, leadTimeDays: null });
});

// The invalid email passes because it equals the stored one.
it('lets people save the rest beside an address that was stored before anybody checked it', () => {
  const old = { ...stored, email: 'pedro arroba molino' };
  expect(readSupplier({ ...supplierFields(old), phone: '22' }, old)).toMatchObject({ phone: '22' });
});
