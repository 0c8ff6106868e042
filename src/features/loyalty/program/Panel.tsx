/*
 * Frames one section as a card: a heading row with the title and, if given, an action beside it,
 * then the children below. The title takes the free width, so the action sits at the far end.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card, Text } from '@/ui';
import { font, space } from '@/ui/tokens';

type PanelProps = { title: string; action?: ReactNode; children: ReactNode };

export const Panel = ({ title, action, children }: PanelProps) => (
  <Card style={styles.panel}>
    <View style={styles.heading}>
      <Text role="heading" variant="subtitle" style={styles.title}>
        {title}
      </Text>
      {action}
    </View>
    {children}
  </Card>
);

const styles = StyleSheet.create({
  panel: { gap: space.lg },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  title: { flex: 1, fontWeight: font.weight.bold },
});
