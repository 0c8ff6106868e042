/*
 * Keeps the form of a branch's name, contact data and time zone, from loading to saving. One form
 * covers two records: the WhatsApp number is stored with the settings, the rest on the branch, so
 * a save can take two writes, one after the other.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useRecordForm } from '@/core/forms/useRecordForm';
import {
  readBranch,
  useBranch,
  useBranchSettings,
  useUpdateBranch,
  useUpdateBranchSettings,
} from '@/domain/branches/branchQueries';
import { useStepWrites } from '../useStepWrites';
import { branchChanges, localFields, normalizeWhatsapp, validateLocalStep } from './localStep';

export type LocalStepState = ReturnType<typeof useBranchSetupLocalStep>;

export function useBranchSetupLocalStep(branchId: string) {
  const client = useQueryClient();
  const { data: branch } = useBranch(branchId);
  const { data: settings } = useBranchSettings(branchId);
  const updateBranch = useUpdateBranch();
  const updateSettings = useUpdateBranchSettings();
  const { fields: form, change, changes, reset } = useRecordForm(localFields(branch, settings));

  const errors = validateLocalStep(form);
  const isValid = Object.keys(errors).length === 0;
  const hydrated = Boolean(branch && settings);

  const writes = useStepWrites(branchId);
  async function write() {
    // Untouched fields are taken from the branch as it is now, not as it was when the form opened.
    const latest = await readBranch(client, branchId);
    const input = branchChanges({ ...localFields(latest, settings), ...changes }, latest);
    await updateBranch.mutateAsync({ id: branchId, input });
    const whatsapp = normalizeWhatsapp(form.whatsapp);
    // Sent only if typed and really different: "+56 9 1111 2222" over a stored "+56911112222"
    // writes nothing.
    const isTyped = changes.whatsapp !== undefined;
    if (isTyped && whatsapp !== (settings?.customerWhatsappNumber ?? '')) {
      await updateSettings.mutateAsync({ branchId, customerWhatsappNumber: whatsapp || null });
    }
    // Comes after both writes. If the second one fails, the edits are still there for another
    // save.
    reset();
  }

  return {
    isLoading: !hydrated,
    hydrated,
    form,
    setField: (field: keyof typeof form, value: string) => change({ [field]: value }),
    errors,
    isValid,
    isSaving: writes.isSaving,
    save: async () => isValid && hydrated && writes.send(write),
  };
}
