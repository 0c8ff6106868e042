/*
 * Shows a person's picture in a round disc, with the initials as its fallback. It is hidden from
 * screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { colors, font } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';

/**
 * Everything scales with `size`: 52 gives a radius of 26 and letters of 52 * 0.38 = 19.76. The
 * letters ignore the system's text scaling, which could push them out of the disc.
 */
type UserAvatarProps = { url?: string | null; initials: string; size: number };

/** The name itself stands beside it. */
export function UserAvatar({ url, initials, size }: UserAvatarProps) {
  return (
    <View aria-hidden style={[styles.disc, { width: size, height: size, borderRadius: size / 2 }]}>
      <Picture
        url={cldSquare(url, 96)}
        style={styles.picture}
        fallback={
          <Text maxFontSizeMultiplier={1} style={[styles.initials, { fontSize: size * 0.38 }]}>
            {initials || '?'}
          </Text>
        }
      />
    </View>
  );
}

/**
 * The picture fills the whole square; overflow 'hidden' is what cuts it round.
 */
const styles = StyleSheet.create({
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
    overflow: 'hidden',
  },
  picture: { width: '100%', height: '100%' },
  initials: { fontWeight: font.weight.bold, color: colors.onAccent },
});
