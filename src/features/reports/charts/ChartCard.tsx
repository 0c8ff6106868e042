/*
 * Frames a chart in a card with an optional heading. Whether there is anything to draw is the
 * caller's decision, as the card doesn't look into its children.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';

type ChartCardProps = {
  title?: string;
  /**
   * Belongs to the heading, so it isn't shown without a title.
   */
  trailing?: string;
  isEmpty: boolean;
  emptyLabel?: string;
  /**
   * Not rendered while isEmpty is true; emptyLabel takes their place. The heading stays in both
   * cases, so the reader still sees which chart has no data.
   */
  children: ReactNode;
};

export const ChartCard = ({
  title,
  trailing,
  isEmpty,
  emptyLabel = 'Sin datos en el período.',
  children,
}: ChartCardProps) => (
  <Card style={styles.card}>
    {title ? (
      <View style={styles.heading}>
        <Text role="heading" variant="label" tone="muted" numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {trailing ? (
          <Text tone="faint" numberOfLines={1} style={[styles.trailing, tabularNums]}>
            {trailing}
          </Text>
        ) : null}
      </View>
    ) : null}
    {isEmpty ? (
      <Text variant="caption" tone="faint">
        {emptyLabel}
      </Text>
    ) : (
      children
    )}
  </Card>
);

const styles = StyleSheet.create({
  card: { gap: space.lg },
  // A long title leaves the text beside it a line of its own.
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.md,
    rowGap: space.xs,
  },
  title: { flexGrow: 1, maxWidth: '100%' },
  trailing: { fontSize: font.size.xs },
});
