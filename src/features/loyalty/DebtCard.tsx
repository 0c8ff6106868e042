/*
 * Draws a titled card of labelled figures that wrap onto further rows when the width runs out.
 * While loading, the labels stay and an ellipsis stands in for the values and for those hints that
 * were passed, so the figures given during loading already decide the card's layout.
 */
import { StyleSheet, View } from 'react-native';
import { Card, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';

type DebtCardProps = {
  title: string;
  isLoading: boolean;
  /**
   * The labels also serve as React keys, so two figures of one card must not share a label. An
   * empty hint is left out like a missing one.
   */
  figures: readonly { label: string; value: string; hint?: string }[];
};

/** What the business owes to its guests. */
export const DebtCard = ({ title, isLoading, figures }: DebtCardProps) => (
  <Card style={styles.card}>
    <Text role="heading" variant="label" tone="faint">
      {title}
    </Text>
    <View style={styles.figures}>
      {figures.map(({ label, value, hint }) => (
        <View key={label} accessible style={styles.figure}>
          <Text variant="caption" tone="faint" style={styles.label}>
            {label}
          </Text>
          <Text variant="subtitle" style={[styles.value, tabularNums]}>
            {isLoading ? '…' : value}
          </Text>
          {hint ? (
            <Text variant="caption" tone="muted">
              {isLoading ? '…' : hint}
            </Text>
          ) : null}
        </View>
      ))}
    </View>
  </Card>
);

const styles = StyleSheet.create({
  card: { gap: space.sm },
  figures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.md, rowGap: space.md },
  figure: { flexGrow: 1, flexBasis: 130, gap: 2 },
  // Short enough for one line, so that the figures stand level.
  label: { fontSize: font.size.xs },
  value: { fontWeight: font.weight.bold },
});
