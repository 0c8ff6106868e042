/*
 * Centres a page title over a muted caption at the top of a login step. The password form and the
 * business choice both start with it, so they look alike and the text does not jump between them.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { PageHeading } from '@/ui/screen/PageHeading';
import { authColors, font, space } from '@/ui/tokens';

export function LoginHeading({ title, subtitle }: { title: string; subtitle: string }) {
  return (
    <View style={styles.heading}>
      <PageHeading title={title} style={styles.title} />
      <Text variant="caption" style={styles.subtitle}>
        {subtitle}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { alignItems: 'center', gap: space.xs, marginBottom: space.sm },
  title: {
    fontSize: 22,
    fontWeight: font.weight.black,
    textAlign: 'center',
    color: authColors.text,
  },
  subtitle: { textAlign: 'center', color: authColors.textMuted },
});
