import { useRecordForm } from '@/core/forms/useRecordForm';
import { useBranchSettingsPatch } from '@/domain/branches/useBranchSettingsPatch';
import { isTicketChanged, ticketFields, ticketPatch } from './ticketForm';

/** What the tickets of the active branch say. Its page keeps it, whichever tab is open. */
export function useTicketForm() {
  const query = useBranchSettingsPatch();
  const { settings, canEdit } = query;
  const { fields, change, changes, reset } = useRecordForm(ticketFields(settings));
  return {
    query,
    fields,
    change,
    isChanged: canEdit && isTicketChanged(changes, settings),
    async save() {
      if (await query.save(ticketPatch(changes))) reset();
    },
  };
}

export type TicketForm = ReturnType<typeof useTicketForm>;
