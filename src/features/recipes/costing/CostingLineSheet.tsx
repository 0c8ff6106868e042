/*
 * Adds an ingredient to a variant's recipe, or edits or removes one that is already there. What it
 * shows depends on whether a line was passed and how far the inventory items have been read: a
 * skeleton, a failure with a retry, the form for a new inventory item, or the line's own fields.
 * The line form lives in this component rather than in those views, so switching to the creation
 * form and back keeps it. An item created there is chosen in the line form at once.
 */
import Scale from 'lucide-react-native/icons/scale';
import { useState } from 'react';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { FieldProblem } from '@/core/forms/FieldProblem';
import type { useAllInventoryItems } from '@/domain/stock/inventory/inventoryQueries';
import { RecipeLineFields } from '@/domain/stock/recipes/editor/RecipeLineFields';
import type { KnownRecipeLine } from '@/domain/stock/recipes/editor/useIngredients';
import { useRecipeLineForm } from '@/domain/stock/recipes/editor/useRecipeLineForm';
import { Button, Callout, FormSection, FormSheet, RecordActions, Select, StateView } from '@/ui';
import { FormWithin } from '@/ui/sheet/FormWithin';
import { NewIngredient } from './components/NewIngredient';

type CostingLineSheetProps = {
  variantId: string;
  /** Missing for a new ingredient. */
  line?: KnownRecipeLine;
  /**
   * The whole query and not just its items, because content() also needs its pending and error
   * states and its refetch.
   */
  items: ReturnType<typeof useAllInventoryItems>;
  onClose: () => void;
  /** For the inventory. */
  onLeave: () => void;
};

/** One ingredient of the recipe. One that the business doesn't have yet is created on the spot. */
export function CostingLineSheet({
  variantId,
  line,
  items,
  onClose,
  onLeave,
}: CostingLineSheetProps) {
  // Called on every render, whichever view content() picks. Until the items are read the
  // candidates are an empty list, which says nothing yet about what the business has.
  const form = useRecipeLineForm({
    variantId,
    line,
    candidates: items.data?.items ?? [],
    onDone: onClose,
    texts: TEXTS,
  });
  const [isCreating, setCreating] = useState(false);
  // Without a line the sheet adds: it offers the item picker, labels the button 'Agregar' and has
  // no deletion.
  const isNew = !line;

  function content() {
    // Only a new ingredient waits for the items, since it has to be picked from them. An existing
    // line can be edited without the list.
    if (isNew && items.isPending) return <StateView loading skeletonRows={3} />;
    // Covers a first read that failed. When a later refetch fails the items already read remain,
    // and so does the form.
    if (isNew && items.isLoadingError) {
      return (
        <>
          <Callout variant="danger" {...extractErrorMessage(items.error, { log: false })} />
          <Button title="Reintentar" onPress={() => void items.refetch()} />
        </>
      );
    }
    // Must come after the two checks above, or a list that is still unread would pass for an empty
    // one. With no candidates the creation form opens by itself, and isFirst is then true because
    // nobody asked for it.
    if (isCreating || (isNew && form.candidates.length === 0)) {
      return (
        <FormWithin>
          <NewIngredient
            isFirst={!isCreating}
            onCreated={(item) => {
              // Hands the new item to the line form before the picker returns, so people come back
              // to it already chosen.
              form.chooseNew(item);
              setCreating(false);
            }}
            onCancel={() => setCreating(false)}
            onLeave={() => {
              // Closes this sheet first, so that it isn't still open over the recipe after the
              // visit to the inventory.
              onClose();
              onLeave();
            }}
          />
        </FormWithin>
      );
    }
    return (
      <>
        <FormSection icon={Scale} title="Datos">
          {isNew ? (
            <>
              <Select
                label="Insumo*"
                placeholder="Elegí un insumo"
                value={form.itemId}
                options={form.candidates.map(({ id, name, unit }) => ({
                  value: id,
                  label: unit ? `${name} (${unit})` : name,
                }))}
                onChange={form.chooseItem}
              />
              <Button
                title="+ Crear un insumo nuevo"
                variant="ghost"
                onPress={() => setCreating(true)}
              />
            </>
          ) : null}
          <RecipeLineFields form={form} placeholders={PLACEHOLDERS} />
        </FormSection>
        <RecordActions
          submitLabel={isNew ? 'Agregar' : 'Guardar'}
          form={form}
          deletion={!isNew && REMOVAL}
        />
      </>
    );
  }

  return (
    <FormSheet
      title={line?.name ?? 'Agregar ingrediente'}
      hasWork={form.isChanged}
      onClose={onClose}
    >
      {content()}
    </FormSheet>
  );
}

const TEXTS = {
  noItem: new FieldProblem('Insumo', 'Elegí un ingrediente.'),
  noQuantity: 'Ingresá una cantidad válida.',
};

const PLACEHOLDERS = { quantity: '0', waste: '0' };

/**
 * Passed to RecordActions only for an existing line; a new one has nothing to remove yet.
 */
const REMOVAL = {
  title: 'Quitar ingrediente',
  message: 'La receta deja de descontarlo del inventario cuando se vende este producto.',
  confirmLabel: 'Quitar',
};
