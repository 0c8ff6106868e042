/*
 * Draws groups of actions as headed lists of rows. A group holds only the names of its actions and
 * their order, while the text, icon and handler of each come from `specs` under the same name. It
 * decides nothing about which actions a table offers.
 */
import { Fragment } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { RowSeparator, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import type { TableAction, TableActionGroup } from './buildTableActions';
import type { TableActionSpec } from './useTableActionSpecs';

type TableActionGroupsProps = {
  groups: readonly TableActionGroup[];
  /**
   * A full Record, so that an action without its spec doesn't compile and the lookup by name finds
   * one for each row.
   */
  specs: Readonly<Record<TableAction, TableActionSpec>>;
};

export function TableActionGroups({ groups, specs }: TableActionGroupsProps) {
  // A separator goes before each row but the first, so three actions have two. Its inset is the
  // icon's 20 plus the row's gap, which lines it up with the start of the text.
  return groups.map(({ id, label, actions }) => (
    <View key={id}>
      <Text variant="label" tone="muted" role="heading">
        {label}
      </Text>
      {actions.map((action, index) => (
        <Fragment key={action}>
          {index > 0 ? <RowSeparator inset={20 + space.md} /> : null}
          <ActionRow {...specs[action]} />
        </Fragment>
      ))}
    </View>
  ));
}

/**
 * A busy row keeps its place, faded and with a spinner, but takes no press, so that a second tap
 * can't start the action again.
 */
function ActionRow({ label, subtitle, icon: Glyph, busy = false, onPress }: TableActionSpec) {
  const appColor = useAppColor();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      aria-disabled={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [styles.row, (busy || pressed) && styles.faded]}
    >
      <Glyph size={20} color={appColor} />
      <View style={styles.texts}>
        <Text style={styles.label}>{label}</Text>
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
