import type { ProductVariant } from '@/domain/catalog/products/types';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { hasIngredients } from '@/domain/stock/recipes/hasIngredients';
import type { RecipeLine } from '@/domain/stock/recipes/types';

/** What a sale takes out of the stock: nothing, one counted unit, or the ingredients of a recipe. */
export type StockMode = 'none' | 'resale' | 'recipe';

export type VariantStock = {
  variant: ProductVariant;
  /** The item that counts its units. */
  backing: InventoryItem | null;
  lines: readonly RecipeLine[];
};

export function storedMode({ backing, lines }: VariantStock): StockMode {
  if (backing) return 'resale';
  return lines.length > 0 ? 'recipe' : 'none';
}

export function storedState(stock: VariantStock): string {
  if (!stock.variant.trackInventory) return 'Guardado: descuento de esta presentación pausado.';
  if (stock.backing) return 'Guardado: descuenta unidades al vender.';
  return hasIngredients(stock)
    ? 'Guardado: descuenta ingredientes al vender.'
    : 'Pendiente: aún no tiene insumos vinculados.';
}
