/*
 * Draws a titled card: a header with the title and an optional badge, then the rows passed as
 * children, each with a separator above it. The title is also the accessible name of the group,
 * and an unmet card swaps its border and fill for faint warning tints.
 */
import { Children, Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Badge, RowSeparator, Text } from '@/ui';
import { SHEET_FIELD } from '@/ui/sheet/sheetTokens';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type RowsCardProps = {
  title: string;
  badge?: { label: string; color: string };
  isUnmet?: boolean;
  /**
   * Pass the rows directly: a fragment around several counts as one child, and they would share
   * one separator. A null or false among them still gets its own.
   */
  children: ReactNode;
};

export const RowsCard = ({ title, badge, isUnmet = false, children }: RowsCardProps) => (
  <View role="group" aria-label={title} style={[styles.card, isUnmet && styles.unmet]}>
    <View style={styles.header}>
      <Text style={styles.title}>{title}</Text>
      {badge ? <Badge {...badge} /> : null}
    </View>
    {Children.map(children, (row) => (
      <Fragment>
        <RowSeparator inset={0} />
        {row}
      </Fragment>
    ))}
  </View>
);

const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: SHEET_FIELD,
  },
  unmet: {
    borderColor: withAlpha(colors.warning, 0.4),
    backgroundColor: withAlpha(colors.warning, 0.07),
  },
  header: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  title: { flex: 1, fontWeight: font.weight.bold },
});
