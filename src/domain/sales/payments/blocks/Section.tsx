/*
 * Groups its children under a label that serves both as the accessible name of the group and as a
 * visible heading. With `isSpokenOnly` the whole heading line goes, `beside` included, while the
 * group keeps its name.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';

type SectionProps = {
  label: string;
  /** Where there is no height for it. */
  isSpokenOnly?: boolean;
  /** At the other end of its line. */
  beside?: ReactNode;
  children: ReactNode;
};

export const Section = ({ label, isSpokenOnly = false, beside, children }: SectionProps) => (
  <View role="group" aria-label={label} style={styles.section}>
    {isSpokenOnly ? null : (
      <View style={styles.head}>
        <Text variant="label" tone="muted">
          {label}
        </Text>
        {beside}
      </View>
    )}
    {children}
  </View>
);

/**
 * The heading may wrap, so a wide `beside` drops below the label instead of squeezing it.
 */
const styles = StyleSheet.create({
  section: { gap: space.sm },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: space.xs },
});
