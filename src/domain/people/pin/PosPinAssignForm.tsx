/*
 * Shows two hidden number fields, a button and the messages around them, while useAssignPin holds
 * the texts, the checks and the saving. The button and the keyboard's submit key on the second
 * field lead to the same submit. After a first success a warning stays below the button, because
 * the code can't be looked up later.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Callout, Text, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { MAX_PIN_LENGTH, useAssignPin } from './useAssignPin';

/**
 * hasPin changes only the wording: a first code and a new one are saved in the same way.
 */
type PosPinAssignFormProps = { userId: string; hasPin: boolean };

/** Gives a person the code with which they approve at the till. */
export function PosPinAssignForm({ userId, hasPin }: PosPinAssignFormProps) {
  const form = useAssignPin(userId);
  const field = {
    ...DIGITS,
    // Otherwise it follows the access scope around it.
    editable: form.isSaving ? false : undefined,
  };
  return (
    <View style={styles.form}>
      <TextField
        {...field}
        label={hasPin ? 'Código nuevo (4 a 6 dígitos)' : 'Código (4 a 6 dígitos)'}
        value={form.pin}
        onChangeText={form.setPin}
      />
      <TextField
        {...field}
        label="Repetí el código"
        value={form.repetition}
        onChangeText={form.setRepetition}
        onSubmitEditing={form.submit}
        submitBehavior="submit"
      />
      {form.error ? (
        <Text variant="caption" tone="danger" role="alert">
          {form.error}
        </Text>
      ) : null}
      <Button
        title={hasPin ? 'Cambiar código' : 'Guardar código'}
        disabled={!form.canSubmit}
        loading={form.isSaving}
        onPress={form.submit}
      />
      {form.savedOnce ? (
        <Callout
          variant="warning"
          title="Avisale el código ahora"
          description="Quien lo recibe no puede cambiarlo solo ni volver a verlo: nadie puede consultarlo. Si se pierde, hay que asignar uno nuevo."
        />
      ) : null}
    </View>
  );
}

/**
 * Shared by both fields so that they can't drift apart. The component reads it while rendering,
 * when the whole module has run, so it may stand below.
 */
const DIGITS = {
  keyboardType: 'number-pad',
  secureTextEntry: true,
  maxLength: MAX_PIN_LENGTH,
  autoComplete: 'off',
} as const;

const styles = StyleSheet.create({ form: { gap: space.md } });
