/*
 * Supplies the building blocks of the step previews: a tinted card, a row that sets a drawing
 * beside text, a wrapper for decorative pictures and an icon tile. PreviewRow puts its drawing
 * inside Drawing, so callers pass bare tiles there and use Drawing themselves only outside a row.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { font, radius, space, withAlpha } from '@/ui/tokens';

/** The small picture above the form of a step. A turned phone has no room for it. */
export function PreviewCard({ children }: { children: ReactNode }) {
  const appColor = useAppColor();
  // Returning null drops the children too, so nothing the user needs in order to finish a step
  // should live only inside this card. The hook in the condition still runs on every render.
  if (useBreakpoint().isLow) return null;
  return (
    <View
      style={[
        styles.card,
        { backgroundColor: withAlpha(appColor, 0.07), borderColor: withAlpha(appColor, 0.22) },
      ]}
    >
      {children}
    </View>
  );
}

type PreviewRowProps = { drawing: ReactNode; title?: string; caption: string };

/** A drawing beside what it says. */
export const PreviewRow = ({ drawing, title, caption }: PreviewRowProps) => (
  <View style={styles.row}>
    <Drawing>{drawing}</Drawing>
    <View style={styles.texts}>
      {title ? (
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
      ) : null}
      <Text variant="caption" tone="muted">
        {caption}
      </Text>
    </View>
  </View>
);

/**
 * Both props hide the picture and what it contains from screen readers, so its meaning has to be
 * carried by the text beside it.
 */
export const Drawing = ({ children }: { children: ReactNode }) => (
  <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.drawing}>
    {children}
  </View>
);

/**
 * The turn is in degrees and tilts the whole tile, icon included; negative values lean left.
 */
export function PreviewTile({ icon: Glyph, turn = 0 }: { icon: Icon; turn?: number }) {
  const appColor = useAppColor();
  return (
    <View
      style={[
        styles.tile,
        { backgroundColor: withAlpha(appColor, 0.16), transform: [{ rotate: `${turn}deg` }] },
      ]}
    >
      <Glyph size={22} color={appColor} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    overflow: 'hidden',
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  drawing: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  texts: { flex: 1, gap: 2 },
  tile: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  title: { fontWeight: font.weight.bold },
});
