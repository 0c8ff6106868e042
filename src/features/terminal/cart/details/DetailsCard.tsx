/*
 * Frames a section of the details with a heading, an optional aside and its content, and can be
 * flagged with a warning border.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type DetailsCardProps = {
  title: string;
  /** Stands at the right of the title. */
  aside?: ReactNode;
  isFlagged?: boolean;
  children: ReactNode;
};

export const DetailsCard = ({ title, aside, isFlagged, children }: DetailsCardProps) => (
  <Card style={[styles.card, isFlagged && styles.flagged]}>
    <View style={styles.heading}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {aside}
    </View>
    {children}
  </Card>
);

/**
 * The flagged padding gives up 1 for the border of width 1, so the content still sits space.lg
 * from the outer edge.
 */
const styles = StyleSheet.create({
  card: { gap: space.md },
  flagged: { padding: space.lg - 1, borderWidth: 1, borderColor: colors.warning },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  title: { flex: 1, fontWeight: font.weight.bold },
});
