import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { font, radius, space, withAlpha } from '@/ui/tokens';

type ProductSectionProps = {
  title: string;
  icon: Icon;
  showHeader?: boolean;
  children?: ReactNode;
};

export function ProductSection({
  title,
  icon: Glyph,
  showHeader = true,
  children,
}: ProductSectionProps) {
  const appColor = useAppColor();
  return (
    <View role="group" aria-label={title} style={styles.section}>
      {showHeader ? (
        <View style={styles.header}>
          <View aria-hidden style={[styles.tile, { backgroundColor: withAlpha(appColor, 0.12) }]}>
            <Glyph size={18} color={appColor} />
          </View>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
        </View>
      ) : null}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.md },
  header: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  tile: {
    width: 32,
    height: 32,
    borderRadius: radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
  },
  title: { flex: 1, fontWeight: font.weight.bold },
});
