/*
 * Draws the header of the display: a stripe in the colour of the business, a way out, the logo,
 * the names and a sign that the connection is live. The branding may be missing or incomplete, so
 * each part has a substitute or is left out. Colour and title are settled once at the top and
 * shared with the initial that stands in for the logo.
 */
import X from 'lucide-react-native/icons/x';
import { StyleSheet, View } from 'react-native';
import { meetsContrast } from '@/core/text/contrast';
import type { KdsDisplayBranding } from '@/domain/kitchen/screens/types';
import { useAppBack } from '@/shell/useAppBack';
import { Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { Pressable } from '@/ui/motion/Pressable';
import { PageHeading } from '@/ui/screen/PageHeading';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';

type IdentidadProps = { branding?: KdsDisplayBranding; live: boolean };

/** Whose display it is. */
export function Identidad({ branding, live }: IdentidadProps) {
  const { back } = useAppBack();
  // On a tablet the names are larger and the pill stands at the end of the row. On a phone it
  // moves beside the branch, which leaves the title more width. The two conditions exclude each
  // other, so there is never a second pill.
  const { isTablet } = useBreakpoint();
  // Uses || and not ??, so that an empty colour or name is replaced as well.
  const accent = branding?.accentColor || colors.accent;
  const title = branding?.businessName || 'Estado de pedidos';
  return (
    <View>
      <View style={[styles.stripe, { backgroundColor: accent }]} />
      <View style={styles.row}>
        <Pressable
          role="button"
          aria-label="Salir"
          onPress={back}
          style={({ pressed }) => [styles.exit, pressed && styles.pressed]}
        >
          <X size={22} color={colors.textMuted} />
        </Pressable>
        <Picture
          url={branding?.logoUrl}
          contentFit="contain"
          style={styles.logo}
          fallback={<Initial title={title} color={accent} />}
        />
        <View style={styles.names}>
          <PageHeading
            title={title}
            numberOfLines={1}
            style={[styles.title, isTablet && styles.largeTitle]}
          />
          <View style={styles.place}>
            {branding?.branchName ? (
              <Text
                tone="muted"
                numberOfLines={1}
                style={[styles.branch, isTablet && styles.largeBranch]}
              >
                {branding.branchName}
              </Text>
            ) : null}
            {live && !isTablet ? <LivePill /> : null}
          </View>
        </View>
        {live && isTablet ? <LivePill /> : null}
      </View>
    </View>
  );
}

/**
 * Takes the place of the logo, in the same box. The title is split by code points, so an emoji at
 * its start isn't cut in half: " café" gives "C", and a title of blanks gives "·". The letter
 * ignores the font size set on the device, as its box doesn't grow.
 */
function Initial({ title, color }: { title: string; color: string }) {
  // The accent may be a colour of the business, on which the usual ink could be hard to read.
  // Below a contrast of 3 the normal text colour is used instead.
  const ink = meetsContrast(colors.onAccent, color, 3) ? colors.onAccent : colors.text;
  return (
    <View aria-hidden style={[styles.logo, styles.initial, { backgroundColor: color }]}>
      <Text maxFontSizeMultiplier={1} style={[styles.letter, { color: ink }]}>
        {[...title.trim()][0]?.toUpperCase() ?? '·'}
      </Text>
    </View>
  );
}

/**
 * Read out as one image with its own label, since a dot and "En vivo" say little by themselves.
 */
function LivePill() {
  return (
    <View accessible role="img" aria-label="Conectado en tiempo real" style={styles.live}>
      <View style={styles.dot} />
      <Text variant="label" tone="success">
        En vivo
      </Text>
    </View>
  );
}

/**
 * The logo and the initial share one size, so the names don't shift when one replaces the other.
 * The radii of the exit button and the dot are half their width, which makes them round.
 */
const styles = StyleSheet.create({
  stripe: { height: 4 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
  },
  exit: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: colors.surfaceAlt,
  },
  pressed: { opacity: 0.6 },
  logo: { width: 52, height: 52, borderRadius: 14 },
  initial: { alignItems: 'center', justifyContent: 'center' },
  letter: { fontSize: 24, fontWeight: font.weight.black },
  names: { flex: 1 },
  place: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  branch: { flexShrink: 1 },
  title: { fontSize: font.size.lg, fontWeight: font.weight.bold },
  largeTitle: { fontSize: 30, lineHeight: 36 },
  largeBranch: { fontSize: font.size.lg, lineHeight: 26 },
  live: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: withAlpha(colors.success, 0.14),
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.success },
});
