/*
 * Translates a supplier into form texts and back into what is sent. `supplierFields` turns missing
 * values into empty texts; `readSupplier` trims and checks them, and returns either the input or
 * the first `FieldProblem`. It goes through the name, then the optional texts, then the lead time,
 * so one problem is reported at a time.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { isEmail } from '@/core/text/isEmail';
import { isWhole, NOT_IN_PARTS, plainQuantity } from '@/core/text/quantity';
import type { Supplier, SupplierInput } from '../types';

/**
 * The order of the keys is the order of the checks, so it decides which of several problems is
 * told first.
 */
const OPTIONAL = {
  email: { label: 'Email', longest: 160 },
  phone: { label: 'Teléfono', longest: 40 },
  address: { label: 'Dirección', longest: 500 },
  taxId: { label: 'RUT', longest: 40 },
  contactName: { label: 'Contacto', longest: 160 },
  paymentTerms: { label: 'Términos', longest: 40 },
} as const;

type Optional = keyof typeof OPTIONAL;

export type SupplierFields = Record<'name' | 'leadTimeDays' | Optional, string>;

const NAME_MAX = 200;
const LEAD_TIME_MAX = 365;

export const supplierFields = (supplier: Supplier | undefined): SupplierFields => ({
  name: supplier?.name ?? '',
  contactName: supplier?.contactName ?? '',
  email: supplier?.email ?? '',
  phone: supplier?.phone ?? '',
  address: supplier?.address ?? '',
  taxId: supplier?.taxId ?? '',
  paymentTerms: supplier?.paymentTerms ?? '',
  leadTimeDays: String(supplier?.leadTimeDays ?? ''),
});

/**
 * What is sent of the form, or what is wrong with it. What is emptied is cleared; what a new supplier lacks
 * is left out.
 */
export function readSupplier(
  fields: SupplierFields,
  supplier?: Supplier,
): SupplierInput | FieldProblem {
  // Null tells the server to clear a field of an existing supplier, while undefined is dropped
  // when the input becomes JSON.
  const nothing = supplier ? null : undefined;
  const name = fields.name.trim();
  if (!name) return new FieldProblem('Nombre', 'Requerido');
  if (name.length > NAME_MAX) return new FieldProblem('Nombre', tooLong(NAME_MAX));
  const input: SupplierInput = { name };
  for (const field of Object.keys(OPTIONAL) as Optional[]) {
    const text = fields[field].trim();
    const { label, longest } = OPTIONAL[field];
    // An unchanged email skips the format check, but the limit on length applies to it all the
    // same.
    const isStored = text === supplier?.[field];
    if (field === 'email' && text && !isStored && !isEmail(text)) {
      return new FieldProblem(label, 'Email inválido');
    }
    if (text.length > longest) return new FieldProblem(label, tooLong(longest));
    input[field] = text || nothing;
  }
  const days = plainQuantity(fields.leadTimeDays);
  if (!isWhole(days)) return new FieldProblem('Lead time', NOT_IN_PARTS);
  if (Number(days) > LEAD_TIME_MAX) {
    return new FieldProblem('Lead time', `El lead time va de 0 a ${LEAD_TIME_MAX} días`);
  }
  // `days` is still text here, so "0" is truthy and is sent as 0; only an empty text becomes
  // `nothing`.
  return { ...input, leadTimeDays: days ? Number(days) : nothing };
}

const tooLong = (limit: number) => `Máximo ${limit} caracteres`;
