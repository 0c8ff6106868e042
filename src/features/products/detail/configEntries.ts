/*
 * Decides which configuration screens a product's page offers, as plain data without any
 * rendering. The product's type picks the entries about its sale from a table; the entries about
 * its preparation depend on the type and on the user's rights. The entries for identity and rules
 * are constants of their own, which neither function returns.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import Layers from 'lucide-react-native/icons/layers';
import Package from 'lucide-react-native/icons/package';
import Pencil from 'lucide-react-native/icons/pencil';
import Percent from 'lucide-react-native/icons/percent';
import Soup from 'lucide-react-native/icons/soup';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import type { Product, ProductType } from '@/domain/catalog/products/types';
import type { Icon } from '@/ui/icon';

/** One way from a product's page to a screen that configures it. */
export type ConfigEntry = {
  title: string;
  subtitle: string;
  icon: Icon;
  /**
   * Several entries can share the screen "edit" and differ only in their section, so the screen
   * alone doesn't identify an entry.
   */
  screen: 'edit' | 'variants' | 'bundle' | 'modifiers' | 'inventory';
  /** The step at which the form opens. */
  section?: 'basics' | 'pricing' | 'availability';
};

export const IDENTITY_ENTRY: ConfigEntry = {
  title: 'Nombre, categoría y descripción',
  subtitle: 'Cómo aparece en tu catálogo y en la carta',
  icon: Pencil,
  screen: 'edit',
  section: 'basics',
};

export const RULES_ENTRY: ConfigEntry = {
  title: 'Impuestos y reglas de venta',
  subtitle: 'Impuesto, envases retornables y restricciones',
  icon: Percent,
  screen: 'edit',
  section: 'availability',
};

/**
 * The constant assertion keeps "edit" and "pricing" as literal types. As plain strings they
 * wouldn't fit ConfigEntry when spread into the entries below.
 */
const PRICING = { icon: Banknote, screen: 'edit', section: 'pricing' } as const;

const DIRECT_PRICE: ConfigEntry = {
  ...PRICING,
  title: 'Precio y forma de cobro',
  subtitle: 'Precio y cobro por unidad, peso o importe abierto',
};

/**
 * Products with variants or components get two steps: first the type in the edit form, then the
 * screen where the prices are set. The order here is the order of the result. The record type
 * makes the compiler ask for an entry when a product type is added.
 */
const SALE_ENTRIES: Record<ProductType, ConfigEntry[]> = {
  SIMPLE: [DIRECT_PRICE],
  SERVICE: [DIRECT_PRICE],
  VARIANTED: [
    {
      ...PRICING,
      title: 'Tipo de producto',
      subtitle: 'Producto con presentaciones y precios diferentes',
    },
    {
      title: 'Configurar variantes y precios',
      subtitle: 'Ej. chica y grande: cada presentación tiene su precio',
      icon: Layers,
      screen: 'variants',
    },
  ],
  BUNDLE: [
    {
      ...PRICING,
      title: 'Tipo de producto',
      subtitle: 'Productos que se venden juntos como combo',
    },
    {
      title: 'Configurar el combo',
      subtitle: 'Componentes y precio del combo',
      icon: Package,
      screen: 'bundle',
    },
  ],
};

/**
 * The fallback serves a type that arrives at runtime but isn't in the table. The arrays are shared
 * between calls, so a caller must not change them.
 */
export const saleEntries = ({ productType }: Pick<Product, 'productType'>) =>
  SALE_ENTRIES[productType] ?? [DIRECT_PRICE];

const STOCK_ENTRY: ConfigEntry = {
  title: 'Ingredientes y existencias',
  subtitle: 'Agregar, editar o quitar ingredientes; controlar las cantidades disponibles',
  icon: Soup,
  screen: 'inventory',
};

type Rights = { canEdit: boolean; canSeeStock: boolean };

export function preparationEntries(
  { productType, hasModifiers }: Pick<Product, 'productType' | 'hasModifiers'>,
  { canEdit, canSeeStock }: Rights,
): ConfigEntry[] {
  // Bundles and services get no stock entry, whatever the rights.
  const hasStock = productType === 'SIMPLE' || productType === 'VARIANTED';
  const entries: ConfigEntry[] = [];
  // Seeing the stock is enough for this entry, but the one for modifiers needs canEdit. So with
  // canSeeStock alone, a SIMPLE product gives just "inventory", a SERVICE nothing.
  if (hasStock && (canEdit || canSeeStock)) entries.push(STOCK_ENTRY);
  if (canEdit && productType !== 'BUNDLE') {
    entries.push({
      title: 'Extras y opciones del cliente',
      subtitle: hasModifiers
        ? 'Revisar lo que el cliente puede elegir o quitar'
        : 'Agregar extras o ingredientes que el cliente puede elegir',
      icon: UtensilsCrossed,
      screen: 'modifiers',
    });
  }
  return entries;
}
