/*
 * Keeps the form of what a ticket shows, from loading to saving. Edits are held apart as changes
 * over the stored settings, and a save sends only these, plus the header. It goes through
 * useStepWrites, which also tells whether one is running.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useRecordForm } from '@/core/forms/useRecordForm';
import {
  readBranchSettings,
  useBranch,
  useBranchSettings,
  useUpdateBranchSettings,
} from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import { useStepWrites } from '../useStepWrites';

export type IdentityStepState = ReturnType<typeof useBranchSetupIdentityStep>;

/**
 * Only a missing header gives way to the branch's name. One stored as an empty text stays empty
 * and is reported as an error.
 */
const ticketFields = (settings: BranchSettings | undefined, branchName: string | undefined) => ({
  ticketHeaderText: settings?.ticketHeaderText ?? branchName ?? '',
  ticketFooterText: settings?.ticketFooterText ?? '',
  menuLogoUrl: settings?.menuLogoUrl ?? null,
  ticketShowLogo: isSwitchedOn(settings, 'ticketShowLogo'),
});

export function useBranchSetupIdentityStep(branchId: string) {
  const client = useQueryClient();
  const { data: branch } = useBranch(branchId);
  const { data: settings } = useBranchSettings(branchId);
  const update = useUpdateBranchSettings();
  const {
    fields: form,
    change,
    changes,
    reset,
  } = useRecordForm(ticketFields(settings, branch?.name));

  // Without it the ticket would be saved with the logo before.
  const [isUploading, setUploading] = useState(false);
  const headerError = form.ticketHeaderText.trim() ? undefined : 'El ticket necesita un encabezado';
  const isValid = !headerError && !isUploading;
  const hydrated = Boolean(branch && settings);

  const writes = useStepWrites(branchId);
  async function write() {
    // Read again at save time: a header that a colleague has stored meanwhile wins over the
    // proposed name, but not over one typed here.
    const latest = await readBranchSettings(client, branchId);
    // The header is proposed, and taken with the step.
    const { ticketHeaderText } = { ...ticketFields(latest, branch?.name), ...changes };
    // The trimmed texts come after the changes so that they replace them. A footer of blanks is
    // sent as null, an untouched one not at all.
    await update.mutateAsync({
      branchId,
      ...changes,
      ticketHeaderText: ticketHeaderText.trim(),
      ...(changes.ticketFooterText !== undefined && {
        ticketFooterText: changes.ticketFooterText.trim() || null,
      }),
    });
    // Not reached if the update fails, so the edits stay in the form.
    reset();
  }

  return {
    isLoading: !hydrated,
    hydrated,
    form,
    setField: change,
    headerError,
    setUploading,
    isValid,
    isSaving: writes.isSaving,
    save: async () => isValid && hydrated && writes.send(write),
  };
}
