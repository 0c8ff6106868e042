/*
 * Sets up two collections, suppliers and the links that say which inventory item each one sells,
 * in what pack and at what cost. The shared collection code gets the schemas, defaults and
 * permissions from here, along with hooks for what concerns both: removing a supplier removes its
 * links, and a new preferred link takes that mark from the item's others.
 */
import { z } from 'zod';
import { addCollection } from '../engine/collection';
import { found } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { ProductSupplier, Supplier } from '../records/stock';
import { decimalText } from './inventoryItems';

const supplierBody = z.strictObject({
  name: z.string().min(1).max(200),
  contactName: z.string().max(160).nullish(),
  email: z.email().max(160).nullish(),
  phone: z.string().max(40).nullish(),
  address: z.string().max(500).nullish(),
  taxId: z.string().max(40).nullish(),
  paymentTerms: z.string().max(40).nullish(),
  leadTimeDays: z.int().min(0).max(365).nullish(),
});
/**
 * Has neither of the two ids, and a strict object rejects unknown keys, so a change cannot move a
 * link to another item or supplier.
 */
const linkChanges = z.strictObject({
  purchaseUnit: z.string().min(1).max(30),
  packSize: decimalText,
  costPerPurchaseUnit: decimalText,
  minOrderQty: decimalText.optional(),
  orderMultiple: decimalText.optional(),
  isPreferred: z.boolean().optional(),
});
const newLink = linkChanges.extend({ inventoryItemId: z.string(), supplierId: z.string() });

/** Who sells to the business, and what in which packs. */
export const suppliers: Flow = (api, service) => {
  addCollection<Supplier>(api, service, {
    path: 'suppliers',
    what: 'el proveedor',
    rows: (state) => state.suppliers,
    body: supplierBody,
    defaults: () => ({
      name: '',
      contactName: null,
      email: null,
      phone: null,
      address: null,
      taxId: null,
      paymentTerms: null,
      leadTimeDays: null,
      isActive: true,
    }),
    filters: ['isActive'],
    searchIn: ['name', 'contactName', 'taxId'],
    // Compares by Spanish rules, so that ñ and accented letters fall where a reader expects them.
    order: (a, b) => a.name.localeCompare(b.name, 'es'),
    removed({ id, deletedAt }, state) {
      for (const link of state.productSuppliers.values()) {
        // A link removed earlier keeps its own time of removal.
        if (link.supplierId === id) link.deletedAt ??= deletedAt;
      }
    },
    may: { read: 'SUPPLIER_VIEW', create: 'SUPPLIER_MANAGE', change: 'SUPPLIER_MANAGE' },
  });

  addCollection<ProductSupplier>(api, service, {
    path: 'product-suppliers',
    what: 'el vínculo con el proveedor',
    rows: (state) => state.productSuppliers,
    body: newLink,
    changes: linkChanges,
    // Pack size and cost are decimals held as text, like the values that the body brings.
    defaults: () => ({
      inventoryItemId: '',
      supplierId: '',
      purchaseUnit: '',
      packSize: '1',
      costPerPurchaseUnit: '0',
      minOrderQty: null,
      orderMultiple: null,
      isPreferred: false,
      isActive: true,
    }),
    check({ inventoryItemId, supplierId }, state) {
      const [item, supplier] = [
        state.inventoryItems.get(inventoryItemId),
        state.suppliers.get(supplierId),
      ];
      // Missing and removed rows both end as null here, so a link can be made to neither.
      found(item?.deletedAt === null ? item : null, 'el ítem');
      found(supplier?.deletedAt === null ? supplier : null, 'el proveedor');
    },
    // An item has one preferred supplier.
    saved(link) {
      // Saving a link that is not preferred leaves the others alone, so an item may have no
      // preferred supplier. If A is preferred and B is saved as preferred, the loop sets A to
      // false and keeps B true.
      if (!link.isPreferred) return;
      for (const other of service.state.productSuppliers.values()) {
        if (other.inventoryItemId === link.inventoryItemId) other.isPreferred = other === link;
      }
    },
    view: ({ tenantId, deletedAt, ...link }) => ({
      ...link,
      supplierName: service.state.suppliers.get(link.supplierId)?.name ?? null,
    }),
    filters: ['inventoryItemId', 'supplierId'],
    may: { read: 'SUPPLIER_VIEW', create: 'SUPPLIER_MANAGE', change: 'SUPPLIER_MANAGE' },
  });
};
