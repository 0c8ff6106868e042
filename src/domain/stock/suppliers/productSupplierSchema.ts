import { z } from 'zod';

/** With a point for the decimals; a comma makes it no number. */
const NUMBER = /^\s*-?(\d+\.?\d*|\.\d+)\s*$/;

const numberOf = (text: string) => (NUMBER.test(text) ? Number(text) : Number.NaN);

const required = (message = 'Requerido') => z.string().min(1, message);

const optionalQuantity = z
  .string()
  .refine((text) => text === '' || !Number.isNaN(numberOf(text)), 'Número inválido')
  .refine((text) => text === '' || numberOf(text) >= 0, 'Debe ser ≥ 0');

/** What the form of a supplier's link holds, in the order in which its failures are shown. */
export const productSupplierSchema = z.object({
  supplierId: required('Selecciona un proveedor'),
  purchaseUnit: required().max(30, 'Máximo 30 caracteres'),
  packSize: required().refine((text) => numberOf(text) > 0, 'Debe ser > 0'),
  costPerPurchaseUnit: required().refine((text) => numberOf(text) >= 0, 'Debe ser ≥ 0'),
  minOrderQty: optionalQuantity,
  orderMultiple: optionalQuantity,
  isPreferred: z.boolean().optional(),
});
