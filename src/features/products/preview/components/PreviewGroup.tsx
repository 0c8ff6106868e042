/*
 * Frames one set of chips under a heading, with an optional mark or hint beside the title. It
 * holds no state: what a press does is up to the chips passed as children.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { font, space } from '@/ui/tokens';

type PreviewGroupProps = { title: string; required?: boolean; hint?: string; children: ReactNode };

/**
 * The mark of a required group wins over the hint, so a group with both shows just "obligatorio".
 * With neither, the title stands alone.
 */
export function PreviewGroup({ title, required = false, hint, children }: PreviewGroupProps) {
  const { accent } = useAppControlColors();
  return (
    <View role="group" aria-label={title} style={styles.group}>
      <View style={styles.heading}>
        <Text style={styles.title}>{title}</Text>
        {required ? (
          <Text variant="caption" style={{ color: accent }}>
            obligatorio
          </Text>
        ) : hint ? (
          <Text variant="caption" tone="muted">
            {hint}
          </Text>
        ) : null}
      </View>
      <View style={styles.chips}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.sm },
  heading: { flexDirection: 'row', alignItems: 'baseline', gap: space.sm },
  title: { flexShrink: 1, fontWeight: font.weight.medium },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});
