import { StyleSheet, View } from 'react-native';
import { Text, TextField } from '@/ui';
import type { TextFieldProps } from '@/ui/text/TextField';
import { space } from '@/ui/tokens';
import { ITEM_NOTE_MAX_LENGTH } from './itemNote';
import { NoteLength } from './NoteLength';

type ItemNoteFieldProps = Omit<TextFieldProps, 'value'> & { label: string; value: string };

/** What guests want of one dish. */
export const ItemNoteField = ({ label, value, ...field }: ItemNoteFieldProps) => (
  <View style={styles.field}>
    <View style={styles.heading}>
      <Text variant="label" tone="muted" style={styles.label}>
        {label}
      </Text>
      <NoteLength note={value} longest={ITEM_NOTE_MAX_LENGTH} />
    </View>
    <TextField
      accessibilityLabel={label}
      multiline
      maxLength={ITEM_NOTE_MAX_LENGTH}
      value={value}
      {...field}
    />
  </View>
);

const styles = StyleSheet.create({
  field: { gap: space.xs },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginHorizontal: 2 },
  label: { flex: 1 },
});
