import { useState } from 'react';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { isEmail, NO_EMAIL } from '@/core/text/isEmail';
import { isWhatsAppReachable } from '@/core/text/whatsApp';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings, BranchSwitch } from '@/domain/branches/types';
import { useBranchSettingsPatch } from '@/domain/branches/useBranchSettingsPatch';
import { settingFields, settingsPatch } from './settingFields';
import { problemOfPercents, typedHour } from './settingValues';

export type BranchSettingsForm = ReturnType<typeof useBranchSettingsForm>;

/**
 * The settings of the active branch in a form. A switch saves itself beside fields that are not saved
 * yet; of those only the changed ones are sent, and the rest follows what colleagues change.
 */
export function useBranchSettingsForm() {
  const query = useBranchSettingsPatch();
  const { settings } = query;
  const { fields, change, changes, isChanged, reset } = useRecordForm(settingFields(settings));
  /** The switch that is being saved, as it shall be. */
  const [flipped, setFlipped] = useState<BranchSettings>({});
  const canEditWhatsapp = useCan(PERMISSIONS.ONLINE_STORE_MANAGE);

  const whatsapp = changes.customerWhatsappNumber?.trim();
  const whatsappValid = !whatsapp || isWhatsAppReachable(whatsapp);
  // One that was stored before keeps nobody from saving the rest.
  const problems: Partial<Record<keyof typeof fields, string>> = {
    notifyEmail:
      changes.notifyEmail?.trim() && !isEmail(changes.notifyEmail) ? NO_EMAIL : undefined,
    tipsSuggestedPercents: problemOfPercents(changes.tipsSuggestedPercents ?? ''),
  };
  const dayStartValid = typedHour(fields.businessDayStartHour) !== undefined;
  const isValid = whatsappValid && dayStartValid && !Object.values(problems).some(Boolean);

  return {
    query,
    fields,
    change,
    isDirty: isChanged,
    whatsappValid,
    dayStartValid,
    problems,
    isValid,
    canEditWhatsapp,
    editable: query.canEdit && !query.isSaving,
    isOn: (key: BranchSwitch) => isSwitchedOn({ ...settings, ...flipped }, key),
    /** Answers whether it is stored. */
    async saveToggle(key: BranchSwitch, isOn: boolean) {
      setFlipped({ [key]: isOn });
      const isSaved = await query.save({ [key]: isOn });
      setFlipped({});
      return isSaved;
    },
    async save() {
      if (!settings || !isValid) return;
      const patch = settingsPatch(changes, settings);
      // Texts that say the same in other words are shown again as they are stored.
      if (Object.keys(patch).length === 0 || (await query.save(patch))) reset();
    },
  };
}
