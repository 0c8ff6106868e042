/*
 * Draws the typed settings of a branch from VALUE_FIELDS, one section per group. The kind of a
 * field picks its input, while value, problem and changes go by its key through the form, as text
 * for every kind.
 */
import Gauge from 'lucide-react-native/icons/gauge';
import Gift from 'lucide-react-native/icons/gift';
import HandCoins from 'lucide-react-native/icons/hand-coins';
import Mail from 'lucide-react-native/icons/mail';
import { View } from 'react-native';
import { VALUE_FIELDS } from '@/domain/branches/valueFields';
import { FormSection, MoneyTextField, QuantityField, Text, TextField } from '@/ui';
import type { TextFieldProps } from '@/ui/text/TextField';
import { space } from '@/ui/tokens';
import type { ValueKind } from '../settingValues';
import type { BranchSettingsForm } from '../useBranchSettingsForm';

/**
 * A Set keeps the order of first appearance, so groups in the order A, B, A give the sections A,
 * B.
 */
const GROUPS = [...new Set(VALUE_FIELDS.map(({ group }) => group))];

/**
 * The keys are the group names themselves, which are also the titles: renaming or adding a group
 * needs the same text here.
 */
const ICONS = {
  Umbrales: Gauge,
  Propinas: HandCoins,
  'Gift cards': Gift,
  'A dónde avisar': Mail,
};

export const ValueFieldsSections = ({ form }: { form: BranchSettingsForm }) =>
  GROUPS.map((group) => (
    <FormSection key={group} icon={ICONS[group]} title={group}>
      <View style={{ gap: space.lg }}>
        {VALUE_FIELDS.filter((field) => field.group === group).map(({ key, kind, label, hint }) => (
          <View key={key} style={{ gap: space.xs }}>
            <ValueField
              kind={kind}
              label={label}
              placeholder="Sin configurar"
              autoCapitalize="none"
              editable={form.editable}
              value={form.fields[key]}
              error={form.problems[key]}
              onChangeText={(text) => form.change({ [key]: text })}
            />
            <Text variant="caption" tone="muted">
              {hint}
            </Text>
          </View>
        ))}
      </View>
    </FormSection>
  ));

/**
 * Takes kind out before passing on the rest, since the inputs get only text field props. Kinds
 * other than "int" and "decimal" end in a plain text field.
 */
function ValueField({ kind, ...field }: TextFieldProps & { kind: ValueKind; value: string }) {
  if (kind === 'int') return <MoneyTextField {...field} />;
  if (kind === 'decimal') return <QuantityField {...field} unit="%" />;
  // Android's number keyboard has no comma for a list.
  const keyboardType = kind === 'percent-list' ? 'numbers-and-punctuation' : 'default';
  return <TextField {...field} keyboardType={keyboardType} />;
}
