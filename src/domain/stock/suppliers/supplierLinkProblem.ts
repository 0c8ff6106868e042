/*
 * Checks the texts of a supplier link's form and returns the first failure, or null when all pass.
 * The order is fixed, with the supplier first and the optional quantities last, so only one
 * problem is reported at a time.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';

type SupplierLinkFields = {
  supplierId: string;
  purchaseUnit: string;
  packSize: string;
  costPerPurchaseUnit: string;
  minOrderQty: string;
  orderMultiple: string;
  isPreferred: boolean;
};

const REQUIRED = 'Requerido';

/** With a point for the decimals; a comma makes it no number. */
const NUMBER = /^\s*-?(\d+\.?\d*|\.\d+)\s*$/;

/**
 * `Number` alone would read a blank text as 0 and accept '1e3'; the pattern turns both into NaN.
 */
const numberOf = (text: string) => (NUMBER.test(text) ? Number(text) : Number.NaN);

/** What is wrong with the form of a supplier's link: the first of its fields that can't stay so. */
export function supplierLinkProblem(fields: SupplierLinkFields): FieldProblem | null {
  const { supplierId, purchaseUnit, packSize, costPerPurchaseUnit } = fields;
  if (!supplierId) return new FieldProblem('Proveedor', 'Selecciona un proveedor');
  if (!purchaseUnit) return new FieldProblem('Unidad', REQUIRED);
  if (purchaseUnit.length > 30) return new FieldProblem('Unidad', 'Máximo 30 caracteres');
  if (!packSize) return new FieldProblem('Trae', REQUIRED);
  // Negated because NaN fails every comparison: '1,5' gives NaN, `NaN > 0` is false and the text
  // is refused. Written as `<= 0`, the check would let it pass.
  if (!(numberOf(packSize) > 0)) return new FieldProblem('Trae', 'Debe ser > 0');
  if (!costPerPurchaseUnit) return new FieldProblem('Costo', REQUIRED);
  if (!(numberOf(costPerPurchaseUnit) >= 0)) return new FieldProblem('Costo', 'Debe ser ≥ 0');
  return (
    optionalQuantityProblem('Mínimo', fields.minOrderQty) ??
    optionalQuantityProblem('Múltiplo', fields.orderMultiple)
  );
}

function optionalQuantityProblem(field: string, text: string): FieldProblem | null {
  if (!text) return null;
  // Has to come before the sign check, since `NaN < 0` is false and would pass for valid.
  if (Number.isNaN(numberOf(text))) return new FieldProblem(field, 'Número inválido');
  return numberOf(text) < 0 ? new FieldProblem(field, 'Debe ser ≥ 0') : null;
}
