import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { showErrorToast } from '@/core/errors/errorToast';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useCreateModifierGroup } from '@/domain/catalog/modifiers/modifierGroupQueries';
import { useCreateModifierOption } from '@/domain/catalog/modifiers/modifierOptionQueries';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';

const EMPTY_OPTION = { optionName: '', surcharge: '0' };

/** The group is saved first, then each option; leaving halfway deletes nothing. */
export function useCreateModifierGroupForm(onUse: (group: ModifierGroup) => void) {
  const [fields, setFields] = useState({ groupName: '', ...EMPTY_OPTION });
  const [group, setGroup] = useState<ModifierGroup | null>(null);
  const [addedCount, setAddedCount] = useState(0);
  const [error, setError] = useState<string | null>(null);
  const creating = useCreateModifierGroup();
  const adding = useCreateModifierOption(group?.id ?? '');
  const isMounted = useIsMounted();
  const isPending = creating.isPending || adding.isPending;
  const change = (changes: Partial<typeof fields>) =>
    setFields((before) => ({ ...before, ...changes }));

  function fail(failure: unknown, note = '') {
    if (isMounted()) setError(errorText(failure) + note);
    else showErrorToast(failure);
  }

  async function createGroup() {
    if (isPending) return;
    const name = fields.groupName.trim();
    if (!name) return setError('Ingresá el nombre del grupo.');
    setError(null);
    try {
      setGroup(await creating.mutateAsync({ name, isActive: true }));
    } catch (failure) {
      fail(failure, ' Tus datos se conservan.');
    }
  }

  async function addOption() {
    if (isPending) return;
    const name = fields.optionName.trim();
    if (!name) return setError('Ingresá el nombre de la opción.');
    const priceDelta = Number(fields.surcharge);
    if (!Number.isSafeInteger(priceDelta)) {
      return setError('Ingresá un recargo válido, o 0 si no tiene costo.');
    }
    setError(null);
    try {
      await adding.mutateAsync({ name, priceDelta, isActive: true });
      change(EMPTY_OPTION);
      setAddedCount(addedCount + 1);
    } catch (failure) {
      fail(failure);
    }
  }

  function finish() {
    if (isPending || !group) return;
    if (fields.optionName.trim()) {
      return setError('Agregá la opción escrita o borrala antes de continuar.');
    }
    if (addedCount === 0) return setError('Agregá al menos una opción para usar este grupo.');
    onUse(group);
  }

  return { fields, change, group, addedCount, error, isPending, createGroup, addOption, finish };
}
