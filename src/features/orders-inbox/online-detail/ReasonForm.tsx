/*
 * Asks for a reason in writing before something that can't go through without one. The text is
 * kept here, and the caller provides the words, the loading state and what happens on going back
 * or confirming.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, TextField } from '@/ui';
import { space } from '@/ui/tokens';

type ReasonFormProps = {
  label: string;
  placeholder: string;
  confirmLabel: string;
  loading: boolean;
  /**
   * Can't be pressed while loading, so nobody leaves the form with the request under way.
   */
  onBack: () => void;
  /** Gets the reason without the blanks around it. */
  onConfirm: (reason: string) => void;
};

export function ReasonForm({
  label,
  placeholder,
  confirmLabel,
  loading,
  onBack,
  onConfirm,
}: ReasonFormProps) {
  const [text, setText] = useState('');
  // Trimmed for the check and for the caller, but not in the field, where it would eat the space
  // while someone types. Three blanks leave an empty reason, and the button stays disabled.
  const reason = text.trim();
  return (
    <View style={styles.form}>
      <TextField
        multiline
        numberOfLines={3}
        autoFocus
        label={label}
        placeholder={placeholder}
        value={text}
        onChangeText={setText}
      />
      <View style={styles.buttons}>
        <Button
          title="Volver"
          variant="secondary"
          fullWidth={false}
          disabled={loading}
          onPress={onBack}
        />
        <Button
          title={confirmLabel}
          variant="danger"
          loading={loading}
          disabled={!reason}
          onPress={() => onConfirm(reason)}
          style={styles.confirm}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.md },
  buttons: { flexDirection: 'row', gap: space.sm },
  confirm: { flex: 1 },
});
