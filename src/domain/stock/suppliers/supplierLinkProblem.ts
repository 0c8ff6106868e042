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

const numberOf = (text: string) => (NUMBER.test(text) ? Number(text) : Number.NaN);

/** What is wrong with the form of a supplier's link: the first of its fields that can't stay so. */
export function supplierLinkProblem(fields: SupplierLinkFields): string | null {
  const { supplierId, purchaseUnit, packSize, costPerPurchaseUnit } = fields;
  if (!supplierId) return 'Selecciona un proveedor';
  if (!purchaseUnit) return REQUIRED;
  if (purchaseUnit.length > 30) return 'Máximo 30 caracteres';
  if (!packSize) return REQUIRED;
  if (!(numberOf(packSize) > 0)) return 'Debe ser > 0';
  if (!costPerPurchaseUnit) return REQUIRED;
  if (!(numberOf(costPerPurchaseUnit) >= 0)) return 'Debe ser ≥ 0';
  return (
    optionalQuantityProblem(fields.minOrderQty) ?? optionalQuantityProblem(fields.orderMultiple)
  );
}

function optionalQuantityProblem(text: string): string | null {
  if (!text) return null;
  if (Number.isNaN(numberOf(text))) return 'Número inválido';
  return numberOf(text) < 0 ? 'Debe ser ≥ 0' : null;
}
