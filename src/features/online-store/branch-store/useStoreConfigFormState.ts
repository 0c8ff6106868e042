/*
 * Holds the edit of one branch's menu between the query that loads it and the mutation that stores
 * it. The loaded menu becomes the record that the form starts from, and edits are kept apart as
 * changes to it.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import {
  useOnlineStoreConfig,
  useUpdateOnlineStoreConfig,
} from '@/domain/online-store/branch-store/onlineConfigQueries';
import { type StoreMenuForm, storeMenuDto, storeMenuForm } from './storeMenuForm';

export type StoreConfigFormState = ReturnType<typeof useStoreConfigFormState>;

export function useStoreConfigFormState(branchId: string) {
  const query = useOnlineStoreConfig(branchId);
  const update = useUpdateOnlineStoreConfig(branchId);
  const { fields, change, changes, isChanged, reset } = useRecordForm(storeMenuForm(query.data));
  const { run, isRunning } = useOneAtATime();

  /** Sends what was changed here: a colleague may be at the rest. */
  async function send() {
    // The whole form is converted first and then cut down to the touched fields, so a text that
    // was cleared goes out as null while an untouched one stays out.
    await update.mutateAsync(touchedOnly(storeMenuDto(fields), changes));
    // Comes after the await: when sending fails, the edits are still there to be sent again.
    reset();
    addToast({ title: 'Tienda actualizada', color: 'success' });
  }

  return {
    query,
    state: fields,
    setField: <Field extends keyof StoreMenuForm>(field: Field, value: StoreMenuForm[Field]) =>
      change({ [field]: value } as Partial<StoreMenuForm>),
    save: () => void run(send).catch(showErrorToast),
    isSaving: isRunning,
    isDirty: isChanged,
  };
}
