/*
 * Shows one weekday of the schedule: its heading, what runs over from the night before, and an
 * editable row for each of its windows. It holds no state; presses and typed times go up through
 * the callbacks with the day, and for existing windows also the index. Without `editable` the
 * buttons for adding are not rendered, while the windows stay readable.
 */
import Moon from 'lucide-react-native/icons/moon';
import Plus from 'lucide-react-native/icons/plus';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import type { TimeWindow } from './openingHours';
import { TimeWindowRow } from './TimeWindowRow';
import { carryoverDescriptions, DAY_LABEL, type Day, NIGHT_WINDOW, type Week } from './week';

type ScheduleDayRowProps = {
  day: Day;
  /**
   * The whole week and not just this day, since the carryover notes are read from the day before.
   */
  weekly: Week;
  editable: boolean;
  /**
   * Without a template the new window is 09:00 to 18:00; the moon button passes 20:00 to 02:00.
   */
  onAdd: (day: Day, template?: TimeWindow) => void;
  onChange: (day: Day, index: number, change: Partial<TimeWindow>) => void;
  /**
   * `index` is the place in `weekly[day]`. Removing the first of three windows moves the others to
   * 0 and 1, so an index must not be kept across a change.
   */
  onRemove: (day: Day, index: number) => void;
};

export function ScheduleDayRow({
  day,
  weekly,
  editable,
  onAdd,
  onChange,
  onRemove,
}: ScheduleDayRowProps) {
  const appColor = useAppColor();
  const label = DAY_LABEL[day];
  // With Friday open from 20:00 to 02:00, Saturday gets one note even if it has no windows of its
  // own. The text for an empty day then speaks of no new openings instead of no hours.
  const notes = carryoverDescriptions(weekly, day);
  const windows = weekly[day];
  return (
    <View style={styles.day}>
      <View style={styles.head}>
        <Text role="heading" aria-level={3} style={styles.label}>
          {label}
        </Text>
        {editable ? (
          <>
            <RoundButton
              icon={Moon}
              label={`Agregar turno nocturno a ${label}`}
              hint="Agrega de 20:00 a 02:00 del día siguiente. Podés editar las horas."
              onPress={() => onAdd(day, NIGHT_WINDOW)}
            />
            <RoundButton
              icon={Plus}
              label={`Agregar franja a ${label}`}
              onPress={() => onAdd(day)}
            />
          </>
        ) : null}
      </View>
      {notes.map((note, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two shifts may end alike
        <Text key={index} variant="caption" style={{ color: appColor }}>
          {note}
        </Text>
      ))}
      {windows.length === 0 ? (
        <Text variant="caption" tone="muted">
          {notes.length > 0 ? 'Sin nuevas aperturas este día' : 'Sin franjas de atención'}
        </Text>
      ) : null}
      {windows.map((window, index) => (
        <TimeWindowRow
          // biome-ignore lint/suspicious/noArrayIndexKey: a window is known by its place alone
          key={index}
          day={day}
          window={window}
          index={index}
          editable={editable}
          onChange={(change) => onChange(day, index, change)}
          onRemove={() => onRemove(day, index)}
        />
      ))}
    </View>
  );
}

type RoundButtonProps = { icon: Icon; label: string; hint?: string; onPress: () => void };

/**
 * The icon is renamed to `Glyph` because JSX takes a lowercase tag for a native element. As the
 * button shows no text, `label` is what a screen reader has to go by.
 */
function RoundButton({ icon: Glyph, label, hint, onPress }: RoundButtonProps) {
  const appColor = useAppColor();
  return (
    <Pressable
      role="button"
      aria-label={label}
      accessibilityHint={hint}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: withAlpha(appColor, 0.14) },
        pressed && styles.pressed,
      ]}
    >
      <Glyph size={20} color={appColor} />
    </Pressable>
  );
}

/**
 * The head's `minHeight` equals the button's height, so a read-only row without buttons keeps the
 * same height.
 */
const styles = StyleSheet.create({
  day: {
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 44 },
  label: { flex: 1, fontWeight: font.weight.bold },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  pressed: { opacity: 0.7 },
});
