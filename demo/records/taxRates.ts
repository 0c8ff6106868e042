/**
 * Describes a business's tax rate, its percentage kept as text.
 */
export type TaxRate = {
  id: string;
  tenantId: string;
  name: string;
  percentage: string;
  isDefault: boolean;
  isActive: boolean;
  deletedAt: string | null;
};
