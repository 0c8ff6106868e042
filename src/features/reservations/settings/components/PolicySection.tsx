/*
 * Draws the deposit, no-show and cancellation settings on top of state held by the section hook.
 * Each control hands just its own field to the section's change function, so this component stores
 * and converts nothing.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import { FormSection, MoneyTextField, SwitchRow } from '@/ui';
import { CANCEL_PRESETS, LIMITS } from '../presets';
import type { PolicySectionState } from '../usePolicySectionState';
import { PresetField } from './PresetField';

export function PolicySection({ section }: { section: PolicySectionState }) {
  const { change } = section;
  // The amount stays editable while no deposit is required, as nothing here ties it to the switch.
  // The cancellation presets count hours, unlike the minutes of the availability section, so "1
  // día" stands for 24 here.
  return (
    <FormSection icon={Banknote} title="Depósitos y cargos">
      <SwitchRow
        label="Pedir depósito para confirmar"
        hint="Es tu política, no una barrera: la reserva se puede crear igual. El depósito se cobra por fuera y se registra."
        value={section.required}
        onValueChange={(required) => change({ required })}
      />
      <MoneyTextField
        label="Monto del depósito (CLP)"
        placeholder="Sin depósito"
        value={section.deposit}
        onChangeText={(deposit) => change({ deposit })}
      />
      <MoneyTextField
        label="Cargo por no presentarse (CLP)"
        placeholder="Sin cargo"
        value={section.noShow}
        onChangeText={(noShow) => change({ noShow })}
      />
      <PresetField
        label="Cancelación sin cargo hasta"
        value={section.cancelWindow}
        presets={CANCEL_PRESETS}
        otherLabel="Horas antes"
        unit="horas"
        limit={LIMITS.cancel}
        onChange={(cancelWindow) => change({ cancelWindow })}
      />
    </FormSection>
  );
}
