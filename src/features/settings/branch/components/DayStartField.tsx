/*
 * Edits the hour at which the business day of a branch begins. The value stays text while it is
 * typed: each keystroke goes into the form's draft, even an unfit one, and the form's
 * dayStartValid decides whether the error shows.
 */
import { View } from 'react-native';
import { Text, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import type { BranchSettingsForm } from '../useBranchSettingsForm';

export const DayStartField = ({ form }: { form: BranchSettingsForm }) => (
  <View style={{ gap: space.xs }}>
    <TextField
      label="Hora en que empieza la jornada (0-23)"
      keyboardType="number-pad"
      selectTextOnFocus
      editable={form.editable}
      value={form.fields.businessDayStartHour}
      error={form.dayStartValid ? undefined : 'Poné una hora entre 0 y 23'}
      onChangeText={(businessDayStartHour) => form.change({ businessDayStartHour })}
    />
    <Text variant="caption" tone="muted">
      Un local que cierra a las 2am sigue siendo el mismo día. 5 = la jornada arranca a las 5 de la
      mañana.
    </Text>
  </View>
);
