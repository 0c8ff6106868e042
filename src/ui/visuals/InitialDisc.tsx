/*
 * Draws letters on a round tint of their own colour. Disc and letters have to start from the same
 * colour, because initialColor lightens the letters against exactly this tint.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../text/Text';
import { font, withAlpha } from '../tokens';
import { DISC_STRENGTH, initialColor } from './initialColor';

/**
 * The colour has to be "#RRGGBB", as it is read in pairs of hex digits. Letters ignore the
 * system's text scale, since the disc doesn't grow.
 */
type InitialDiscProps = { text: string; color: string; size: number; fontSize: number };

/** The name itself stands beside it, so screen readers pass the letters over. */
export function InitialDisc({ text, color, size, fontSize }: InitialDiscProps) {
  return (
    <View
      aria-hidden
      style={[
        styles.disc,
        {
          width: size,
          height: size,
          borderRadius: size / 2,
          backgroundColor: withAlpha(color, DISC_STRENGTH),
        },
      ]}
    >
      <Text
        maxFontSizeMultiplier={1}
        style={[styles.letters, { color: initialColor(color), fontSize }]}
      >
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  disc: { alignItems: 'center', justifyContent: 'center' },
  letters: { fontWeight: font.weight.black },
});
