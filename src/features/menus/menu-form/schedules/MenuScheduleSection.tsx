/*
 * Edits the weekly hours of a menu: the saved slots with a remove button each, then day chips, day
 * presets and a pair of time fields for a new one. The scheduling hook holds the draft and does
 * the writes; this component draws its state and passes presses on. It also tells its parent
 * whether the time fields hold text that hasn't been added yet.
 */
import Clock from 'lucide-react-native/icons/clock';
import { Fragment, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MenuSchedule } from '@/domain/catalog/menus/types';
import { Button, FormSection, RemoveButton, RowSeparator, Text, ToggleChips } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { Pressable } from '@/ui/motion/Pressable';
import { space } from '@/ui/tokens';
import { TimePair } from '../../components/TimePair';
import { useEndsNextDay } from '../../components/useEndsNextDay';
import { useMenuSchedules } from './useMenuSchedules';
import { DAY_LABELS, DAY_PRESETS, scheduleSummary } from './weeklySlots';

type MenuScheduleSectionProps = {
  menuId: string;
  /**
   * The slots as the loaded menu has them. They go through the hook first, and what is drawn is
   * the hook's `schedules`, not this prop.
   */
  schedules: readonly MenuSchedule[];
  /** Hears whether times were typed and not added. */
  onTyping: (isTyping: boolean) => void;
};

export function MenuScheduleSection({
  menuId,
  schedules: listed,
  onTyping,
}: MenuScheduleSectionProps) {
  const { schedules, days, start, end, error, isAdding, ...slots } = useMenuSchedules(
    menuId,
    listed,
  );
  // From "22:00" to "02:00" is minute 1320 to minute 120, and the smaller end means the next day.
  // Equal times don't count, nor does a field that is empty or no time yet.
  const endsNextDay = useEndsNextDay(start, end);
  // Any text counts, even if it is no valid time. Chosen days alone don't.
  const isTyping = start !== '' || end !== '';
  // `onTyping` is a dependency, so the parent should pass a stable function: a new one on each
  // render would run the cleanup and the effect every time.
  useEffect(() => {
    onTyping(isTyping);
    // Without the cleanup, the parent would go on believing that times are being typed after this
    // section is gone. It also runs before each change of `isTyping`, where the new value follows
    // at once.
    return () => onTyping(false);
  }, [isTyping, onTyping]);
  // Each remove button carries the summary of its slot in its label, so a screen reader can tell
  // them apart. The add button names the number of days from two upwards, as in "Agregar en 5
  // días", because one press then covers them all.
  return (
    <FormSection icon={Clock} title="Horarios">
      {schedules.length === 0 ? (
        <Text variant="caption" tone="muted">
          Sin horarios. Si no agregás, el menú no se activa por franja horaria.
        </Text>
      ) : (
        <SettlingRows order={schedules.length}>
          {schedules.map((slot, index) => (
            <Fragment key={slot.id}>
              {index > 0 ? <RowSeparator inset={0} /> : null}
              <View style={styles.slot}>
                <Text style={styles.grow}>{scheduleSummary(slot)}</Text>
                <RemoveButton
                  label={`Quitar horario ${scheduleSummary(slot)}`}
                  onPress={() => slots.removeSchedule(slot.id)}
                />
              </View>
            </Fragment>
          ))}
        </SettlingRows>
      )}
      <View style={styles.group}>
        <ToggleChips
          label="Días"
          options={DAYS}
          values={days.map(String)}
          onToggle={(day) => slots.toggleDay(Number(day))}
        />
        <View style={styles.presets}>
          {DAY_PRESETS.map((preset) => (
            <Pressable
              key={preset.label}
              role="button"
              aria-label={`Seleccionar ${preset.label}`}
              hitSlop={{ left: 6, right: 6 }}
              onPress={() => slots.setPreset(preset.days)}
              style={({ pressed }) => [styles.preset, pressed && styles.pressed]}
            >
              <Text variant="caption" tone="muted" style={styles.link}>
                {preset.label}
              </Text>
            </Pressable>
          ))}
        </View>
      </View>
      <TimePair
        start={start}
        end={end}
        placeholders={['08:00', '11:30']}
        onChangeStart={slots.setStart}
        onChangeEnd={slots.setEnd}
      />
      {endsNextDay ? (
        <Text variant="caption" tone="muted" aria-live="polite">
          Termina al día siguiente. Kova guardará las dos franjas sin dejar un hueco a medianoche.
        </Text>
      ) : null}
      <Text variant="caption" tone="muted">
        Los días elegidos indican cuándo empieza el horario. Cada horario se guarda al agregarlo.
      </Text>
      {error ? (
        <Text role="alert" variant="caption" tone="danger">
          {error}
        </Text>
      ) : null}
      <Button
        title={days.length > 1 ? `Agregar en ${days.length} días` : 'Agregar horario'}
        variant="secondary"
        loading={isAdding}
        onPress={slots.submit}
      />
    </FormSection>
  );
}

/**
 * The chips work with strings and the hook with numbers: index 0 becomes "0" here, and `onToggle`
 * turns it back with `Number`. The position in `DAY_LABELS` is the day number, so reordering the
 * labels would change which day a chip stands for.
 */
const DAYS = DAY_LABELS.map((label, day) => ({ value: String(day), label }));

/**
 * The presets look like small underlined links, so their minimum height gives them an area large
 * enough to press, and `hitSlop` widens it by 6 on either side.
 */
const styles = StyleSheet.create({
  slot: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.md },
  grow: { flex: 1, minWidth: 0 },
  group: { gap: space.sm },
  presets: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.lg },
  preset: { minHeight: 44, justifyContent: 'center' },
  link: { textDecorationLine: 'underline' },
  pressed: { opacity: 0.7 },
});
