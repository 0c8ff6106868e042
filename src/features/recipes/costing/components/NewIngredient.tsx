/*
 * Creates an inventory item from a name and a unit without leaving the recipe. Both fields and the
 * button end in crearInsumo, which either refuses the input or sends it; a created item goes to
 * the parent through onCreated. isFirst picks the introduction and the second button: a way to the
 * inventory when there are no items, or a cancel button when people came from the picker.
 */
import Package from 'lucide-react-native/icons/package';
import { useState } from 'react';
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useCreateInventoryItem } from '@/domain/stock/inventory/inventoryWrites';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Button, Callout, CancelFormButton, FailureNote, FormSection, TextField } from '@/ui';
import { useLeaveForm } from '@/ui/sheet/typedWork';

type NewIngredientProps = {
  /** The business has none at all. */
  isFirst: boolean;
  onCreated: (item: InventoryItem) => void;
  /**
   * Offered only when isFirst is false. With no items at all there is no picker to go back to.
   */
  onCancel: () => void;
  /**
   * Offered only when isFirst is true, and run through leaveForm rather than called directly.
   */
  onLeave: () => void;
};

export function NewIngredient({ isFirst, onCreated, onCancel, onLeave }: NewIngredientProps) {
  // What is typed lives only here, so it is gone once the parent stops showing this form.
  const [name, setName] = useState('');
  const [unit, setUnit] = useState('');
  const { mutateAsync: create, isPending } = useCreateInventoryItem();
  const { failure, refuse, send } = useSheetWrites();
  const leaveForm = useLeaveForm();

  function crearInsumo() {
    // Trimmed before the check, so a name of nothing but spaces counts as empty, and the item is
    // saved without stray spaces.
    const input = { name: name.trim(), unit: unit.trim() };
    if (!input.name || !input.unit) {
      // The problem names the first field that is empty: 'Nombre' when both are, 'Unidad' only
      // when the name is there. Nothing is sent.
      return refuse(
        new FieldProblem(input.name ? 'Unidad' : 'Nombre', 'Poné nombre y unidad del insumo.'),
      );
    }
    // onCreated goes along as the step that follows the write instead of being called here, so a
    // refused or failed write doesn't choose an item.
    void send(() => create(input), { goOn: onCreated });
  }

  return (
    <>
      <Callout {...(isFirst ? FIRST : ANOTHER)} />
      <FormSection icon={Package} title="Datos del insumo">
        <TextField
          label="Nombre del insumo*"
          placeholder="Queso mozzarella"
          autoFocus
          value={name}
          onChangeText={setName}
          onSubmitEditing={crearInsumo}
        />
        <TextField
          label="Unidad*"
          placeholder="kg, L, unidades…"
          autoCapitalize="none"
          value={unit}
          onChangeText={setUnit}
          onSubmitEditing={crearInsumo}
        />
      </FormSection>
      <FailureNote failure={failure} />
      <Button title="Crear insumo" loading={isPending} onPress={crearInsumo} />
      {isFirst ? (
        <Button
          title="Ir a Inventario"
          variant="ghost"
          disabled={isPending}
          onPress={() => leaveForm(onLeave)}
        />
      ) : (
        <CancelFormButton disabled={isPending} onPress={onCancel} />
      )}
    </>
  );
}

const ANOTHER = {
  title: 'Nuevo insumo',
  description: 'Con el nombre y la unidad alcanza. El stock lo cargás después, desde Inventario.',
};
/**
 * Used when the business has no items, where this form appears without anyone having asked for it.
 */
const FIRST = {
  title: 'Todavía no hay insumos',
  description:
    'Las recetas se arman con insumos (harina, queso, aceite…). Creá el primero acá mismo, sin salir de la receta.',
};
