import Hash from 'lucide-react-native/icons/hash';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import { StyleSheet, View } from 'react-native';
import { Callout, FormCollapsible, FormSection, QuantityField, SwitchRow } from '@/ui';
import { space } from '@/ui/tokens';
import { ruleSentence } from '../assignmentFields';
import { ModifierRuleCards } from '../ModifierRuleCards';
import type { ModifierAssignForm } from '../useModifierAssignForm';

export function QuantitySection({ form }: { form: ModifierAssignForm }) {
  const { fields, change } = form;
  return (
    <FormSection icon={Hash} title="Cantidad permitida">
      <ModifierRuleCards form={form} />
      <Callout title="Así se pedirá al vender" description={ruleSentence(fields)} />
      <FormCollapsible icon={SlidersHorizontal} title="Personalizar reglas">
        <View style={styles.pair}>
          <View style={styles.half}>
            <QuantityField
              label="Mínimo a elegir"
              unit="unidad"
              value={fields.minSelect}
              onChangeText={(minSelect) => change({ minSelect })}
            />
          </View>
          <View style={styles.half}>
            <QuantityField
              label="Máximo a elegir"
              unit="unidad"
              value={fields.maxSelect}
              onChangeText={(maxSelect) => change({ maxSelect })}
            />
          </View>
        </View>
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

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: space.md },
  half: { flex: 1 },
});
