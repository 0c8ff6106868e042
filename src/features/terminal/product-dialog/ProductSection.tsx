/*
 * Groups fields under an icon and a heading. The header can be left out, but the title stays on
 * the group as its label, so a screen reader can still name the section.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconTile, Text, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { font, space } from '@/ui/tokens';

type ProductSectionProps = {
  title: string;
  icon: Icon;
  /**
   * True doesn't force a header: on a low screen it is hidden all the same.
   */
  showHeader?: boolean;
  children?: ReactNode;
};

export function ProductSection({ title, icon, showHeader = true, children }: ProductSectionProps) {
  const appColor = useAppColor();
  // There, it would take the place of an option.
  const { isLow } = useBreakpoint();
  return (
    <View role="group" aria-label={title} style={styles.section}>
      {showHeader && !isLow ? (
        <View style={styles.header}>
          <IconTile icon={icon} tint={appColor} size={32} />
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
        </View>
      ) : null}
      {children}
    </View>
  );
}

/**
 * The title takes the width that the icon leaves, so a long one wraps instead of running out of
 * the row.
 */
const styles = StyleSheet.create({
  section: { gap: space.md },
  header: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { flex: 1, fontWeight: font.weight.bold },
});
