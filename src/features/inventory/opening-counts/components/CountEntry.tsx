/*
 * Draws one recorded count as a card that switches between reading and correcting. The form hook
 * is called once per card and holds the typed values, the reason and the submitting state; the
 * lines become fields while editing and plain rows otherwise. The footer works on that same form
 * object, shows what is still missing and either submits or leaves. A successful submit closes the
 * form inside the hook, which brings the rows back.
 */
import { StyleSheet, View } from 'react-native';
import type { OpeningCountEntry } from '@/domain/stock/opening-counts/types';
import { Button, Card, Text, TextField } from '@/ui';
import { FormWithin } from '@/ui/sheet/FormWithin';
import { useLeaveForm } from '@/ui/sheet/typedWork';
import { font, space } from '@/ui/tokens';
import { useAmendCountForm } from '../useAmendCountForm';
import { CountLine } from './CountLine';
import { CountLineField } from './CountLineField';

type CountEntryProps = { entry: OpeningCountEntry; canAmend: boolean };

export function CountEntry({ entry, canAmend }: CountEntryProps) {
  const form = useAmendCountForm(entry);
  const { businessDate, lines } = entry;
  // Both are needed: if canAmend turns false while the form is open, say because the working day
  // moved on, the card falls back to plain rows although the hook still says it is editing.
  const isEditing = canAmend && form.isEditing;
  return (
    <Card style={styles.card}>
      <View style={styles.heading}>
        <Text role="heading" style={styles.date}>
          {businessDate}
        </Text>
        {canAmend && !isEditing ? (
          <Button
            title="Corregir"
            accessibilityLabel={`Corregir el conteo del ${businessDate}`}
            variant="ghost"
            size="md"
            fullWidth={false}
            style={styles.amend}
            onPress={form.open}
          />
        ) : null}
      </View>
      {isEditing ? (
        <FormWithin>
          {lines.map((line) => (
            <CountLineField
              key={line.inventoryItemId}
              line={line}
              value={form.values[line.inventoryItemId]}
              disabled={form.isSubmitting}
              onChange={(text) => form.setValue(line.inventoryItemId, text)}
            />
          ))}
          <AmendFooter form={form} />
        </FormWithin>
      ) : (
        lines.map((line) => <CountLine key={line.inventoryItemId} line={line} />)
      )}
    </Card>
  );
}

/**
 * Takes the form from the card instead of calling the hook again, since a second call would keep a
 * state of its own, apart from the fields above. Saving stays disabled as long as missing holds a
 * text.
 */
function AmendFooter({ form }: { form: ReturnType<typeof useAmendCountForm> }) {
  // Cancel goes through leaveForm with form.close as its argument, whereas a successful submit
  // closes the form directly.
  const leaveForm = useLeaveForm();
  return (
    <>
      <TextField
        label="Motivo de la corrección"
        placeholder="Ej. se tecleó 3 en vez de 30"
        editable={!form.isSubmitting}
        value={form.reason}
        onChangeText={form.setReason}
      />
      <Text variant="caption" tone="muted">
        El stock se ajusta por la DIFERENCIA, así que lo vendido desde el conteo no se pierde.
      </Text>
      {form.missing ? (
        <Text variant="caption" tone="muted">
          {form.missing}
        </Text>
      ) : null}
      <Button
        title="Guardar corrección"
        loading={form.isSubmitting}
        disabled={form.missing !== null}
        onPress={form.submit}
      />
      <Button
        title="Cancelar"
        variant="secondary"
        disabled={form.isSubmitting}
        onPress={() => leaveForm(form.close)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  // Its title ends where the differences below end.
  amend: { marginRight: -space.lg },
  date: { flex: 1, fontWeight: font.weight.bold },
});
