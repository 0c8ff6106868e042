import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { kdsScreenWrites } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { emptyScreenForm, fromScreen, readScreenForm } from './screenForm';

/** `editing` is missing for a new station. */
export const useScreenConfigForm = (
  editing: KdsScreen | undefined,
  branchId: string,
  onClose: () => void,
) =>
  useRecordSheet({
    record: editing,
    writes: kdsScreenWrites(branchId, editing),
    fields: editing ? fromScreen(editing) : emptyScreenForm(branchId),
    read: readScreenForm,
    // Once all of its categories are deleted, it receives orders again.
    savesUnchanged: true,
    onClose,
    texts: { created: 'Pantalla creada', changed: 'Pantalla actualizada' },
  });
