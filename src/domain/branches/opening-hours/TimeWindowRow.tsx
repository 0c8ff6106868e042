/*
 * Edits one opening window as two text fields, with a summary line below that says in words when
 * it runs. Each keystroke goes up as a partial change holding just that field, and the new text
 * returns through `window`. Half-typed times are therefore part of the week: they mark the field
 * with an error and hide the summary until both times are complete.
 */
import Moon from 'lucide-react-native/icons/moon';
import Trash2 from 'lucide-react-native/icons/trash-2';
import { StyleSheet, View } from 'react-native';
import { Text, TextField } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, space } from '@/ui/tokens';
import type { TimeWindow } from './openingHours';
import { closingDay, DAY_LABEL, type Day, isTime, windowSummary } from './week';

type TimeWindowRowProps = {
  day: Day;
  window: TimeWindow;
  index: number;
  editable: boolean;
  /**
   * Carries only the field that changed; the receiver merges it into the window at this place.
   */
  onChange: (change: Partial<TimeWindow>) => void;
  onRemove: () => void;
};

export function TimeWindowRow({
  day,
  window,
  index,
  editable,
  onChange,
  onRemove,
}: TimeWindowRowProps) {
  // Counted from one for people, while the callbacks' owner counts from zero.
  const place = `franja ${index + 1}`;
  // Friday 20:00 to 02:00 closes on Saturday, so the second field is labelled "Cierra (+1 día)"
  // and read out as "Cierre Sábado, franja 1". A close of 24:00 counts as the next day too. Other
  // times that are incomplete leave it on the opening day.
  const lastDay = closingDay(day, window);
  const isOvernight = lastDay !== day;
  const summary = windowSummary(day, window);
  return (
    <View style={styles.window}>
      <View style={styles.fields}>
        <TimeField
          label="Abre"
          name={`Apertura ${DAY_LABEL[day]}, ${place}`}
          placeholder="20:00"
          value={window.open}
          editable={editable}
          onChangeText={(open) => onChange({ open })}
        />
        <TimeField
          label={isOvernight ? 'Cierra (+1 día)' : 'Cierra'}
          name={`Cierre ${DAY_LABEL[lastDay]}, ${place}`}
          placeholder="02:00"
          value={window.close}
          editable={editable}
          onChangeText={(close) => onChange({ close })}
        />
        {editable ? (
          <Pressable
            role="button"
            aria-label={`Quitar ${place} de ${DAY_LABEL[day]}`}
            onPress={onRemove}
            style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
          >
            <Trash2 size={20} color={colors.danger} />
          </Pressable>
        ) : null}
      </View>
      {summary ? (
        <View style={styles.summary}>
          {isOvernight ? <Moon size={14} color={colors.textMuted} /> : null}
          <Text variant="caption" tone="muted" style={styles.summaryText}>
            {summary}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

type TimeFieldProps = {
  label: string;
  /** As it is read out, where the label alone would not tell the fields apart. */
  name: string;
  placeholder: string;
  value: string;
  editable: boolean;
  onChangeText: (text: string) => void;
};

/**
 * The text is passed on as typed, without correcting it. "9:00" or an empty field shows the error,
 * since the hour needs two digits.
 */
const TimeField = ({ name, value, ...field }: TimeFieldProps) => (
  <View style={styles.field}>
    <TextField
      {...field}
      accessibilityLabel={name}
      value={value}
      error={isTime(value) ? undefined : 'Usá HH:MM'}
      autoCorrect={false}
      autoCapitalize="none"
    />
  </View>
);

/**
 * The button stands beside fields that have a label on top, so its style moves it down by the
 * label's height to line up with the inputs.
 */
const REMOVE_SIZE = 44;
/** A field's label with the space below it. */
const LABEL_HEIGHT = 24;

const styles = StyleSheet.create({
  window: { gap: space.xs },
  fields: { flexDirection: 'row', gap: space.sm },
  field: { flex: 1 },
  remove: {
    width: REMOVE_SIZE,
    height: REMOVE_SIZE,
    marginTop: LABEL_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
  },
  summary: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  summaryText: { flexShrink: 1 },
  pressed: { opacity: 0.7 },
});
