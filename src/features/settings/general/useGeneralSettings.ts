/*
 * Holds the receipt texts and logo of the business in a form and saves only those that differ from
 * the stored ones. Both sides pass through trimmed before they are compared, and that one
 * difference decides whether there is anything to save as well as what is sent.
 */
import { differences } from '@/core/forms/differences';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  type TenantSettings,
  useUpdateTenantSettings,
} from '@/domain/branches/business-settings/tenantSettingsQueries';

type Receipt = Pick<TenantSettings, 'receiptHeader' | 'receiptFooter' | 'receiptLogoUrl'>;

export function useGeneralSettings(settings: Receipt | undefined) {
  // Text inputs need a string, so a missing text becomes ''. trimmed turns it back into null
  // before comparing, so filling the gap here never looks like an edit.
  const stored = {
    receiptHeader: settings?.receiptHeader ?? '',
    receiptFooter: settings?.receiptFooter ?? '',
    receiptLogoUrl: settings?.receiptLogoUrl ?? null,
  };
  const { fields, change, reset } = useRecordForm(stored);
  const { mutateAsync: update } = useUpdateTenantSettings();
  const { send, isRunning, failure } = useSheetWrites(reset);
  // A stored "Hola" typed as "Hola " gives no change, while clearing it gives null for that key,
  // which removes the text. This stands in for the form's own isChanged, which is not used here.
  const changes = differences(trimmed(stored), trimmed(fields));
  return {
    fields,
    change,
    isChanged: Object.keys(changes).length > 0,
    isSaving: isRunning,
    failure,
    /** Sends what was changed here: a colleague may be at the rest. */
    save: () =>
      void send(() => update(changes), {
        doneText: 'Configuración guardada',
        failedText: 'No se pudo guardar',
      }),
  };
}

/** Blanks around a text are no change, and an emptied one is none. */
const trimmed = (receipt: Receipt): Receipt => ({
  receiptHeader: receipt.receiptHeader?.trim() || null,
  receiptFooter: receipt.receiptFooter?.trim() || null,
  receiptLogoUrl: receipt.receiptLogoUrl || null,
});
