/*
 * Keeps the fields of a variant form and turns them into a create, an update or a deletion. submit
 * checks name and price, builds the input and sends it through the sheet writes; the mutation then
 * updates the given variant, or creates one and runs afterCreate on it. Creating and its follow-up
 * are separate steps, so the created variant is kept in state: a retry after a failed follow-up
 * skips the creation.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { FieldProblem } from '@/core/forms/FieldProblem';
import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { wholePesosText } from '@/core/money/wholePesosText';
import { barcodeOf } from '@/core/text/typedCodes';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { priceRequired, resolveSellFields } from '@/domain/catalog/products/sellModes';
import type { MeasureUnit, ProductVariant, VariantInput } from '@/domain/catalog/products/types';
import {
  useCreateVariant,
  useDeleteVariant,
  useUpdateVariant,
} from '@/domain/catalog/products/variantQueries';

/**
 * Replaces the failure text once the variant exists, since what failed by then came after the
 * creation.
 */
const STOCK_MISSING = {
  title:
    'La presentación ya está creada. Falta completar sus existencias; reintentá sin crear otra.',
};

type VariantFormSteps = {
  /** Told what was saved, if anything. */
  onDone: (saved?: ProductVariant) => void;
  /** What belongs to a new variant. After a failure only this is done again. */
  afterCreate: (created: ProductVariant) => Promise<unknown>;
};

export function useVariantForm(
  productId: string,
  variant: ProductVariant | undefined,
  { onDone, afterCreate }: VariantFormSteps,
) {
  const { fields, changes, isChanged, change } = useRecordForm(storedFields(variant));
  const [created, setCreated] = useState<ProductVariant | null>(null);
  const creating = useCreateVariant(productId);
  const updating = useUpdateVariant(productId);
  const deleting = useDeleteVariant(productId);
  const { failure, refuse, send, isRunning } = useSheetWrites(() => onDone());
  const saving = useMutation({
    async mutationFn(input: VariantInput) {
      if (variant) return updating.mutateAsync({ id: variant.id, input: onlyChanged(input) });
      const made = created ?? (await creating.mutateAsync({ ...input, trackInventory: true }));
      // Runs before afterCreate, so the variant is remembered even if that step throws and the
      // next submit reuses it instead of creating a second one.
      setCreated(made);
      await afterCreate(made);
      return made;
    },
  });

  // sellBy and measureUnit travel as a pair: changing only the unit still sends sellBy with it.
  // The other fields go through touchedOnly with the record of changes.
  const onlyChanged = ({ sellBy, measureUnit, ...input }: VariantInput) => ({
    ...touchedOnly(input, changes),
    ...(('sellBy' in changes || 'measureUnit' in changes) && { sellBy, measureUnit }),
  });

  function submit() {
    if (isRunning) return;
    const name = fields.name.trim();
    if (!name) return refuse(new FieldProblem('Nombre', 'El nombre es obligatorio.'));
    if (!fields.price && priceRequired(fields.sellBy)) {
      return refuse(new FieldProblem('Precio', 'El precio es obligatorio.'));
    }
    // Saving an untouched stored variant finishes without a request; a new one is still sent.
    if (variant && !isChanged) return onDone();
    // Blank optional texts become null, and a blank price becomes '0', which is reached only in
    // modes where priceRequired is false.
    const input = {
      name,
      price: fields.price || '0',
      cost: fields.cost || null,
      sku: fields.sku.trim() || null,
      barcode: barcodeOf(fields.barcode) || null,
      ...resolveSellFields(fields.sellBy, fields.measureUnit),
      isActive: fields.isActive,
    };
    void send(() => saving.mutateAsync(input), { goOn: onDone });
  }

  return {
    fields,
    change,
    /** Typed, chosen or switched, and saved nowhere. */
    isChanged: isChanged && !created,
    created,
    failure: created && failure ? STOCK_MISSING : failure,
    submit,
    // With no stored variant this does nothing.
    remove: () => variant && void send(() => deleting.mutateAsync(variant.id)),
    isPending: saving.isPending,
    isDeleting: deleting.isPending,
  };
}

export type VariantFields = ReturnType<typeof storedFields>;

const storedFields = (variant: ProductVariant | undefined) => ({
  name: variant?.name ?? '',
  price: wholePesosText(variant?.price),
  cost: wholePesosText(variant?.cost),
  sku: variant?.sku ?? '',
  barcode: variant?.barcode ?? '',
  sellBy: variant?.sellBy ?? 'UNIT',
  measureUnit: variant?.measureUnit ?? ('kg' as MeasureUnit),
  isActive: variant?.isActive ?? true,
});
