import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';

type SectionProps = { label: string; children: ReactNode };

export const Section = ({ label, children }: SectionProps) => (
  <View role="group" aria-label={label} style={styles.section}>
    <Text variant="label" tone="muted">
      {label}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  section: { gap: space.sm },
});
