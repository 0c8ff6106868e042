/*
 * Draws groups of actions as headings with pressable rows below them. The groups hold only the
 * keys of actions, in the order to be drawn, and `specs` holds what each key looks like and does.
 * `ActionGroups` looks the spec up and hands it to `ActionRow`, which calls `onChosen` and then
 * the action's own `onPress`.
 */
import { Fragment } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';
import { RowSeparator } from '../card/RowSeparator';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { colors, font, space } from '../tokens';

/** How an action is shown, and what it does. */
export type ActionSpec = {
  label: string;
  subtitle?: string;
  icon: Icon;
  /** For what can't be taken back. */
  tone?: keyof typeof colors;
  /**
   * While true, the row is faded, shows a spinner and takes no presses.
   */
  busy?: boolean;
  onPress: () => void;
};

type ActionGroupsProps<Action extends string> = {
  groups: readonly { id: string; label: string; actions: readonly Action[] }[];
  /**
   * The type asks for a spec for every key, so the lookup below can't miss, even when a key stands
   * in no group.
   */
  specs: Readonly<Record<Action, ActionSpec>>;
  /** Runs before the action itself. */
  onChosen?: () => void;
};

/** What can be done with a record, a row each under the headings of their groups. */
export function ActionGroups<Action extends string>({
  groups,
  specs,
  onChosen,
}: ActionGroupsProps<Action>) {
  // A group without actions still draws its heading, so leave such a group out beforehand.
  // Separators stand only between rows: three actions get two, inset by the icon's 20 plus the
  // gap, so that they begin where the texts do.
  return groups.map(({ id, label, actions }) => (
    <View key={id}>
      <Text variant="label" tone="muted" role="heading">
        {label}
      </Text>
      {actions.map((action, index) => (
        <Fragment key={action}>
          {index > 0 ? <RowSeparator inset={20 + space.md} /> : null}
          <ActionRow spec={specs[action]} onChosen={onChosen} />
        </Fragment>
      ))}
    </View>
  ));
}

function ActionRow({ spec, onChosen }: { spec: ActionSpec; onChosen?: () => void }) {
  const { label, subtitle, icon: Glyph, tone, busy = false, onPress } = spec;
  const appColor = useAppColor();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      aria-disabled={busy}
      disabled={busy}
      onPress={() => {
        // Nothing is awaited here: `onPress` follows in the same turn, and wouldn't run if
        // `onChosen` threw.
        onChosen?.();
        onPress();
      }}
      style={({ pressed }) => [styles.row, (busy || pressed) && styles.faded]}
    >
      <Glyph size={20} color={tone ? colors[tone] : appColor} />
      <View style={styles.texts}>
        <Text style={[styles.label, tone && { color: colors[tone] }]}>{label}</Text>
        {subtitle ? (
          <Text variant="caption" tone="muted">
            {subtitle}
          </Text>
        ) : null}
      </View>
      {busy ? <ActivityIndicator color={colors.textMuted} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.sm,
  },
  faded: { opacity: 0.5 },
  texts: { flex: 1, gap: 2 },
  label: { fontWeight: font.weight.medium },
});
