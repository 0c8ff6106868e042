import { showErrorToast } from '@/core/errors/errorToast';
import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useCreateKdsScreen, useUpdateKdsScreen } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { emptyScreenForm, fromScreen, isScreenFormInvalid, screenBody } from './screenForm';

/** `editing` is missing for a new station. */
export function useScreenConfigForm(
  editing: KdsScreen | undefined,
  branchId: string,
  onDone: () => void,
) {
  const { fields, changes, change } = useRecordForm(
    editing ? fromScreen(editing) : emptyScreenForm(branchId),
  );
  const creating = useCreateKdsScreen(branchId);
  const updating = useUpdateKdsScreen(branchId);
  const isMounted = useIsMounted();
  const isSaving = creating.isPending || updating.isPending;
  const isInvalid = isScreenFormInvalid(fields);

  function save() {
    const { isActive, ...body } = screenBody(fields);
    // The server makes new stations active.
    if (!editing) return creating.mutateAsync(body);
    const isAlertTouched = 'alertAfterMinutes' in changes;
    const touched = { ...changes, ...(isAlertTouched && { configJson: true }) };
    return updating.mutateAsync({ id: editing.id, ...touchedOnly({ ...body, isActive }, touched) });
  }

  async function submit() {
    if (isSaving || isInvalid) return;
    try {
      await save();
    } catch (error) {
      showErrorToast(error);
      return;
    }
    addToast({ title: editing ? 'Pantalla actualizada' : 'Pantalla creada', color: 'success' });
    if (isMounted()) onDone();
  }

  return { fields, change, submit: () => void submit(), isSaving, isInvalid };
}
