/*
 * Stacks one row per branch in a bordered box, with a separator before every row but the first.
 * The rows look up their menus themselves, so one branch can fail or load without touching the
 * others.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { RowSeparator, Text } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';
import { BranchActiveRow } from './BranchActiveRow';

type ActiveNowPanelProps = { branches: readonly { id: string; name: string }[]; tone: string };

/** The menu in force at each branch. */
export function ActiveNowPanel({ branches, tone }: ActiveNowPanelProps) {
  // Without this, the title would stand above an empty border.
  if (branches.length === 0) return null;
  return (
    <View style={styles.panel}>
      <Text variant="label" tone="muted">
        Rige ahora
      </Text>
      <View style={styles.rows}>
        {branches.map(({ id, name }, index) => (
          <Fragment key={id}>
            {index > 0 ? <RowSeparator inset={0} /> : null}
            <BranchActiveRow
              branchId={id}
              branchName={name}
              tone={tone}
              showBranch={branches.length > 1}
            />
          </Fragment>
        ))}
      </View>
    </View>
  );
}

/**
 * Clipping keeps the rows inside the rounded corners.
 */
const styles = StyleSheet.create({
  panel: { gap: space.sm },
  rows: { borderWidth: 1, borderColor: colors.border, borderRadius: radius.md, overflow: 'hidden' },
});
