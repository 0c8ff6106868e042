/*
 * Lets the user choose how a modifier group is shown at the terminal, as one value in the
 * assignment form that it is given. The section starts open unless that value is 'AUTO', so a
 * choice that departs from it is in view.
 */
import Eye from 'lucide-react-native/icons/eye';
import { ChipGroup, FormCollapsible } from '@/ui';
import type { ModifierAssignForm } from '../useModifierAssignForm';

export function PresentationSection({ form }: { form: ModifierAssignForm }) {
  const { displayMode } = form.fields;
  return (
    <FormCollapsible icon={Eye} title="Cómo aparece al vender" defaultOpen={displayMode !== 'AUTO'}>
      <ChipGroup
        label="Presentación en la terminal"
        value={displayMode}
        options={DISPLAY_MODES}
        onChange={(chosen) => form.change({ displayMode: chosen })}
        collapseOnSelect
      />
    </FormCollapsible>
  );
}

/**
 * The `as const` keeps each value a literal type, so `displayMode` receives one of these four and
 * not just a string.
 */
const DISPLAY_MODES = [
  { value: 'AUTO', label: 'Automático' },
  { value: 'ALWAYS_VISIBLE', label: 'Siempre visible' },
  { value: 'HIDDEN_UNTIL_EXPAND', label: 'Expandible' },
  { value: 'INFO_ONLY', label: 'Solo informativo' },
] as const;
