import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { useCreateModifierGroup } from '@/domain/modifiers/modifierGroupQueries';
import { useCreateModifierOption } from '@/domain/modifiers/modifierOptionQueries';
import type { ModifierGroup } from '@/domain/modifiers/types';

const EMPTY_OPTION = { optionName: '', surcharge: '0' };

export function useCreateModifierGroupForm(onUse: (group: ModifierGroup) => void) {
  const [fields, setFields] = useState({ groupName: '', ...EMPTY_OPTION });
  const [group, setGroup] = useState<ModifierGroup | null>(null);
  const [hasOptions, setHasOptions] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const creating = useCreateModifierGroup();
  const adding = useCreateModifierOption(group?.id ?? '');
  const isPending = creating.isPending || adding.isPending;
  const change = (changes: Partial<typeof fields>) =>
    setFields((before) => ({ ...before, ...changes }));

  function createGroup() {
    if (isPending) return;
    const name = fields.groupName.trim();
    if (!name) return setError('Ingresá el nombre del grupo.');
    setError(null);
    creating.mutate(
      { name, isActive: true },
      {
        onSuccess: setGroup,
        onError: (failure) => setError(`${errorText(failure)} Tus datos se conservan.`),
      },
    );
  }

  function addOption() {
    if (isPending) return;
    const name = fields.optionName.trim();
    if (!name) return setError('Ingresá el nombre de la opción.');
    const priceDelta = Number(fields.surcharge);
    if (!Number.isSafeInteger(priceDelta)) {
      return setError('Ingresá un recargo válido, o 0 si no tiene costo.');
    }
    setError(null);
    adding.mutate(
      { name, priceDelta, isActive: true },
      {
        onSuccess() {
          change(EMPTY_OPTION);
          setHasOptions(true);
        },
        onError: (failure) => setError(errorText(failure)),
      },
    );
  }

  function finish() {
    if (isPending || !group) return;
    if (fields.optionName.trim()) {
      return setError('Agregá la opción escrita o borrala antes de continuar.');
    }
    if (!hasOptions) return setError('Agregá al menos una opción para usar este grupo.');
    onUse(group);
  }

  return { fields, change, group, error, isPending, createGroup, addOption, finish };
}
