/*
 * Shows the chosen ids as removable pills above a dropdown that adds more. The selection belongs
 * to the caller: a pill sends an id that is in `value`, the dropdown one that isn't, and both go
 * through `onToggle`. While `options` is undefined the pills read "…" and the dropdown is
 * disabled, but a chosen id can still be removed.
 */
import X from 'lucide-react-native/icons/x';
import { StyleSheet, View } from 'react-native';
import { FailureNote, Select, Text } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space, withAlpha } from '@/ui/tokens';

type MultiSelectFieldProps = {
  label: string;
  /** Ids. */
  value: readonly string[];
  /** Undefined until they are read. What isn't offered any more keeps its name where it was chosen before. */
  options: readonly { value: string; label: string; isOffered: boolean }[] | undefined;
  /** Given when they could not be read. */
  onRetry?: () => void;
  addPlaceholder?: string;
  /** Adds the id, or removes it. */
  onToggle: (id: string) => void;
};

export function MultiSelectField({
  label,
  value,
  options,
  onRetry,
  addPlaceholder = 'Agregar…',
  onToggle,
}: MultiSelectFieldProps) {
  // Searches all options, including those no longer offered. Without options it would answer GONE
  // for every id, so the pills check for them before calling it.
  const nameOf = (id: string) => options?.find((option) => option.value === id)?.label ?? GONE;
  // The dropdown's value stays null, so it returns to its placeholder after each choice. With A, B
  // and C loaded, B not offered and A chosen, it lists only C.
  return (
    <View role="group" aria-label={label} style={styles.field}>
      <Text variant="label" tone="muted" style={styles.label}>
        {label}
      </Text>
      {value.length > 0 ? (
        <SettlingRows order={value.length} style={styles.pills}>
          {value.map((id) => (
            <Pill key={id} label={options ? nameOf(id) : '…'} onPress={() => onToggle(id)} />
          ))}
        </SettlingRows>
      ) : null}
      {onRetry ? (
        <FailureNote
          failure={{
            title: 'No se pudo cargar la lista.',
            action: { label: 'Reintentar', onPress: onRetry },
          }}
        />
      ) : null}
      <Select
        value={null}
        disabled={!options || undefined}
        placeholder={addPlaceholder}
        options={(options ?? []).filter(
          (option) => option.isOffered && !value.includes(option.value),
        )}
        onChange={(id) => id && onToggle(id)}
      />
    </View>
  );
}

/**
 * The pill of an unknown id is kept, so that the user can see it and take it out.
 */
const GONE = 'Ya no está en el catálogo';

/**
 * The whole pill is the button. Its visible text is just the name, so the spoken label adds that
 * pressing removes it.
 */
function Pill({ label, onPress }: { label: string; onPress: () => void }) {
  const { accent } = useAppControlColors();
  return (
    <Pressable
      role="button"
      aria-label={`Quitar ${label}`}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        { backgroundColor: withAlpha(accent, 0.14) },
        pressed && styles.pressed,
      ]}
    >
      <Text variant="caption" numberOfLines={1} style={[styles.name, { color: accent }]}>
        {label}
      </Text>
      <X size={14} color={colors.danger} />
    </Pressable>
  );
}

/**
 * `maxWidth` on the pill and `flexShrink` on the name make a long name give way, instead of
 * pushing the cross out of the row.
 */
const styles = StyleSheet.create({
  field: { gap: space.sm },
  label: { marginLeft: 2 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  pill: {
    minHeight: 44,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
  },
  name: { flexShrink: 1 },
  pressed: { opacity: 0.7 },
});
