/*
 * Draws a labelled multiline input for a note whose text the parent holds, with a counter beside
 * the label that gets the same limit as the input.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text, TextField } from '@/ui';
import type { TextFieldProps } from '@/ui/text/TextField';
import { space } from '@/ui/tokens';
import { ITEM_NOTE_MAX_LENGTH } from './itemNote';
import { NoteLength } from './NoteLength';

type ItemNoteFieldProps = Omit<TextFieldProps, 'value'> & { label: string; value: string };

/** What guests want of one dish. It may begin with what was said of the whole order, of which nothing is cut off. */
export function ItemNoteField({ label, value, ...field }: ItemNoteFieldProps) {
  // Fixed at mount. If the maximum were 100 and the note came with 130 letters, the limit would
  // stay 130 while people delete; worked out anew at each render, it would shrink under their
  // hands.
  const [longest] = useState(Math.max(ITEM_NOTE_MAX_LENGTH, value.length));
  return (
    <View style={styles.field}>
      <View style={styles.heading}>
        <Text variant="label" tone="muted" style={styles.label}>
          {label}
        </Text>
        <NoteLength note={value} longest={longest} />
      </View>
      <TextField
        accessibilityLabel={label}
        multiline
        maxLength={longest}
        value={value}
        {...field}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.xs },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginHorizontal: 2 },
  label: { flex: 1 },
});
