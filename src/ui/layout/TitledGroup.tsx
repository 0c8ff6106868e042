import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../text/Text';
import { space } from '../tokens';

type TitledGroupProps = { title: string; children: ReactNode };

/** What belongs together, under its name. In a form, `FormSection` has an icon beside it. */
export const TitledGroup = ({ title, children }: TitledGroupProps) => (
  <View style={styles.group}>
    <Text role="heading" aria-level={2} variant="label" tone="muted">
      {title}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({ group: { gap: space.md } });
