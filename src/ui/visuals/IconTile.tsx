import { View } from 'react-native';
import type { Icon } from '../icon';
import { radius, withAlpha } from '../tokens';

type IconTileProps = {
  icon: Icon;
  tint: string;
  size?: number;
  /** How much of the tint lies behind the icon. */
  strength?: number;
};

const LARGE = 40;

/** What a row, a card or a heading is about, at a glance. Its text says the same. */
export const IconTile = ({ icon: Glyph, tint, size = 44, strength = 0.14 }: IconTileProps) => (
  <View
    aria-hidden
    style={{
      width: size,
      height: size,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: size < LARGE ? radius.sm : radius.md,
      backgroundColor: withAlpha(tint, strength),
    }}
  >
    <Glyph size={Math.min(20, size / 2)} color={tint} />
  </View>
);
