import { TOGGLE_SECTIONS } from '@/domain/branches/toggleSections';
import { AutoSaveSwitchRow, FormSection } from '@/ui';
import { confirmationForToggle } from '../confirmationForToggle';
import type { BranchSettingsForm } from '../useBranchSettingsForm';

export const ToggleSections = ({ form }: { form: BranchSettingsForm }) =>
  TOGGLE_SECTIONS.map(({ title, icon, rows }) => (
    <FormSection key={title} title={title} icon={icon}>
      {rows.map(({ key, label, hint }) => (
        <AutoSaveSwitchRow
          key={key}
          label={label}
          hint={hint}
          value={form.isOn(key)}
          disabled={!form.editable}
          confirmation={confirmationForToggle(key)}
          onSave={(isOn) => form.saveToggle(key, isOn)}
        />
      ))}
    </FormSection>
  ));
