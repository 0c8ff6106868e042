import { isEmail } from '@/core/text/isEmail';
import { isWhole, NOT_IN_PARTS, plainQuantity } from '@/core/text/quantity';
import type { Supplier, SupplierInput } from '../types';

const OPTIONAL = {
  email: 160,
  phone: 40,
  address: 500,
  taxId: 40,
  contactName: 160,
  paymentTerms: 40,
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
export function readSupplier(fields: SupplierFields, isNew: boolean): SupplierInput | string {
  const nothing = isNew ? undefined : null;
  const name = fields.name.trim();
  if (!name) return 'Requerido';
  if (name.length > NAME_MAX) return tooLong(NAME_MAX);
  const input: SupplierInput = { name };
  for (const field of Object.keys(OPTIONAL) as Optional[]) {
    const text = fields[field].trim();
    if (field === 'email' && text && !isEmail(text)) return 'Email inválido';
    if (text.length > OPTIONAL[field]) return tooLong(OPTIONAL[field]);
    input[field] = text || nothing;
  }
  const days = plainQuantity(fields.leadTimeDays);
  if (!isWhole(days)) return NOT_IN_PARTS;
  if (Number(days) > LEAD_TIME_MAX) return `El lead time va de 0 a ${LEAD_TIME_MAX} días`;
  return { ...input, leadTimeDays: days ? Number(days) : nothing };
}

const tooLong = (limit: number) => `Máximo ${limit} caracteres`;
