/*
 * Holds the state of creating a group together with its options, in two stages. `createGroup` must
 * succeed first, because the saved group supplies the id that `addOption` writes to; `finish` then
 * hands the group to `onUse`. The writes share one `useSheetWrites`, so a failure or a refusal of
 * either stage reaches the caller through the same `failure`.
 */
import { useState } from 'react';
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useCreateModifierGroup } from '@/domain/catalog/modifiers/modifierGroupQueries';
import { useCreateModifierOption } from '@/domain/catalog/modifiers/modifierOptionQueries';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';

const EMPTY_OPTION = { optionName: '', surcharge: '0' };

/** The group is saved first, then each option; leaving halfway deletes nothing. */
export function useCreateModifierGroupForm(onUse: (group: ModifierGroup) => void) {
  const [fields, setFields] = useState({ groupName: '', ...EMPTY_OPTION });
  const [group, setGroup] = useState<ModifierGroup | null>(null);
  const [addedCount, setAddedCount] = useState(0);
  const creating = useCreateModifierGroup();
  const adding = useCreateModifierOption(group?.id ?? '');
  const { failure, refuse, send, isRunning } = useSheetWrites();
  const change = (changes: Partial<typeof fields>) =>
    setFields((before) => ({ ...before, ...changes }));

  function createGroup() {
    const name = fields.groupName.trim();
    if (!name) return refuse(new FieldProblem('Nombre', 'Ingresá el nombre del grupo.'));
    void send(() => creating.mutateAsync({ name, isActive: true }), {
      goOn: setGroup,
      failedText: 'No se pudo crear el grupo. Tus datos se conservan.',
    });
  }

  function addOption() {
    const name = fields.optionName.trim();
    if (!name) return refuse(new FieldProblem('Nueva opción', 'Ingresá el nombre de la opción.'));
    // An empty text becomes 0 and "-200" passes as a discount, while "12.5" and "abc" are refused:
    // the first is no integer, the second gives NaN.
    const priceDelta = Number(fields.surcharge);
    if (!Number.isSafeInteger(priceDelta)) {
      return refuse(
        new FieldProblem('Recargo', 'Ingresá un recargo válido, o 0 si no tiene costo.'),
      );
    }
    void send(() => adding.mutateAsync({ name, priceDelta, isActive: true }), {
      goOn() {
        // Cleared after the save and not before, so a failed option keeps what was typed.
        change(EMPTY_OPTION);
        setAddedCount(addedCount + 1);
      },
    });
  }

  function finish() {
    if (isRunning || !group) return;
    // A name still in the field was never saved, and going on would lose it silently.
    if (fields.optionName.trim()) {
      return refuse('Agregá la opción escrita o borrala antes de continuar.');
    }
    if (addedCount === 0) return refuse('Agregá al menos una opción para usar este grupo.');
    onUse(group);
  }

  return {
    fields,
    change,
    group,
    addedCount,
    failure,
    isPending: isRunning,
    createGroup,
    addOption,
    finish,
  };
}
