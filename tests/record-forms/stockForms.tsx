/*
 * Describes forms for suppliers, stock items and recipes as data, for the test that saves a form
 * while a colleague changes the rest of its record. Amounts are stored as text with a decimal
 * point but typed with a comma, so '12.5' goes in as '12,5' and must come back as '12.5'. The ids
 * at the top serve both to find records and to fill the props of the forms, so the two have to
 * agree.
 */
import { idOf } from '#demo/engine/ids';
import { variantId } from '#demo/seed/catalog';
import { itemId, supplierId } from '#demo/seed/inventory';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import type { KnownRecipeLine } from '@/domain/stock/recipes/editor/useIngredients';
import { SupplierForm } from '@/domain/stock/suppliers/form/SupplierForm';
import { ProductSupplierForm } from '@/domain/stock/suppliers/links/ProductSupplierForm';
import type { ProductSupplierLink, Supplier } from '@/domain/stock/suppliers/types';
import { ItemFormSheet } from '@/features/inventory/item-form/ItemFormSheet';
import { RecipeLineSheet } from '@/features/products/recipe/RecipeLineSheet';
import { ignore, type RecordForm } from './RecordForm';

const supplier = supplierId('Distribuidora Los Andes');
const flour = itemId('Harina');
/**
 * Used for the record's id, for the query of its path and for the sheet, which all have to mean
 * the same variant.
 */
const dish = variantId('Empanada de pino');

export const STOCK_FORMS: readonly RecordForm[] = [
  {
    name: 'a supplier',
    record: (state) => state.suppliers.get(supplier),
    path: 'suppliers',
    fields: {
      name: ['Nombre*', 'Distribuidora Los Andes', 'Los Andes y Cía.'],
      contactName: ['Contacto', 'Rosa Pinto', 'Elena Soto'],
      email: ['Email', 'rosa@losandes.test', 'elena@losandes.test'],
      phone: ['Teléfono', '22 345 6789', '22 987 6543'],
      address: ['Dirección', 'Camino Uno 100', 'Camino Dos 200'],
      taxId: ['RUT', '76.111.111-1', '76.222.222-2'],
      paymentTerms: ['Términos de pago', '30 días', '60 días'],
      leadTimeDays: ['Lead time (días)', 3, 5],
    },
    form: (one: Supplier) => <SupplierForm supplier={one} onClose={ignore} />,
  },
  {
    name: 'what a supplier sells',
    // The id is made from a text, so this has to be worded exactly as where the link was created.
    record: (state) => state.productSuppliers.get(idOf(`supplier link ${supplier} Harina`)),
    path: 'product-suppliers',
    fields: {
      purchaseUnit: ['Unidad de compra*', 'saco', 'bolsa'],
      packSize: ['Trae (en kg)*', '25', '12.5'],
      costPerPurchaseUnit: ['Costo por unidad de compra*', '22900', '11900'],
      minOrderQty: ['Mínimo de pedido', '2', '4'],
      orderMultiple: ['Múltiplo de pedido', '1', '2'],
      isPreferred: ['Proveedor preferido', true, false],
    },
    // The link does not bring the item's unit here, so it is passed by hand, the same kg as in the
    // label of the pack size.
    form: (link: ProductSupplierLink) => (
      <ProductSupplierForm itemId={flour} unit="kg" link={link} onClose={ignore} />
    ),
  },
  {
    name: 'an item of the stock',
    record: (state) => state.inventoryItems.get(flour),
    path: 'inventory-items',
    fields: {
      name: ['Nombre*', 'Harina', 'Harina sin polvos'],
      sku: [null, 'HAR-1', 'HAR-2'],
      backedVariantId: [null, null, null],
      requiresOpeningCount: ['Contar al abrir caja', true, false],
      unitCost: ['Costo por kg', '950', '990'],
      reorderPoint: ['Avisar al llegar a (kg)', '5', '7.5'],
      isActive: ['Visible en inventario', true, false],
    },
    // The fields lie in several parts. One that is not found at first is looked for again after
    // pressing each name below, in that order.
    form: (item: InventoryItem) => <ItemFormSheet item={item} onClose={ignore} />,
    parts: ['Datos', 'Existencias', 'Costo y alertas'],
  },
  {
    name: 'an ingredient of a recipe',
    // Waste is stored as a share but typed in percent: '0.1' shows as 10, and typing 5 has to
    // store '0.05'.
    record: (state) => state.recipeLines.get(idOf(`recipe ${dish} Harina`)),
    path: `product-recipes?variantId=${dish}`,
    fields: {
      quantityRequired: ['Cantidad requerida (kg)*', '0.2', '0.25'],
      wasteFactor: ['Merma (%)', '0.1', '0.05', ['10', '5']],
    },
    // Name and unit are set after the spread, so they win over what the line may bring. No
    // candidates are needed, as the ingredient is already chosen.
    form: (line: KnownRecipeLine) => (
      <RecipeLineSheet
        variantId={dish}
        line={{ ...line, name: 'Harina', unit: 'kg' }}
        candidates={[]}
        itemsLoading={false}
        itemsError={null}
        onRetryItems={ignore}
        onClose={ignore}
      />
    ),
  },
];
