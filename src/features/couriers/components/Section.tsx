/*
 * Puts a muted title above whatever it is given, with the heading role so that screen readers can
 * announce it as one.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';

export const Section = ({ titulo, children }: { titulo: string; children: ReactNode }) => (
  <View style={styles.section}>
    <Text role="heading" variant="label" tone="muted">
      {titulo}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  section: { gap: space.sm },
});
