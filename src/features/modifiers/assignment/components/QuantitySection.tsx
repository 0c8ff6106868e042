/*
 * Edits how many options of a group a customer may take, with everything read from and written to
 * the one form object passed in. The rule cards, the sentence and the custom fields share that
 * state, so a change made in one of them shows in the others on the next render. Nothing is saved
 * here.
 */
import Hash from 'lucide-react-native/icons/hash';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import { Callout, FieldPair, FormCollapsible, FormSection, QuantityField, SwitchRow } from '@/ui';
import { ruleSentence } from '../assignmentFields';
import { ModifierRuleCards } from '../ModifierRuleCards';
import type { ModifierAssignForm } from '../useModifierAssignForm';

/**
 * The callout is worked out from the current fields at each render, so it describes what has been
 * typed so far and not what was last stored. Each input passes `change` only its own key.
 */
export function QuantitySection({ form }: { form: ModifierAssignForm }) {
  const { fields, change } = form;
  return (
    <FormSection icon={Hash} title="Cantidad permitida">
      <ModifierRuleCards form={form} />
      <Callout title="Así se pedirá al vender" description={ruleSentence(fields)} />
      <FormCollapsible icon={SlidersHorizontal} title="Personalizar reglas">
        <FieldPair>
          <QuantityField
            label="Mínimo a elegir"
            unit="unidad"
            value={fields.minSelect}
            onChangeText={(minSelect) => change({ minSelect })}
          />
          <QuantityField
            label="Máximo a elegir"
            unit="unidad"
            value={fields.maxSelect}
            onChangeText={(maxSelect) => change({ maxSelect })}
          />
        </FieldPair>
        <SwitchRow
          label="Obligatorio"
          hint="El cliente debe elegir"
          value={fields.required}
          onValueChange={(required) => change({ required })}
        />
        <SwitchRow
          label="Permitir varios"
          hint="Repetir la misma opción"
          value={fields.allowMultiple}
          onValueChange={(allowMultiple) => change({ allowMultiple })}
        />
      </FormCollapsible>
    </FormSection>
  );
}
