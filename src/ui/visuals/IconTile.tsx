import { View } from 'react-native';
import type { Icon } from '../icon';
import { withAlpha } from '../tokens';

type IconTileProps = { icon: Icon; tint: string; size?: number };

export function IconTile({ icon: Glyph, tint, size = 44 }: IconTileProps) {
  return (
    <View
      aria-hidden
      style={{
        width: size,
        height: size,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: size * 0.28,
        backgroundColor: withAlpha(tint, 0.16),
      }}
    >
      <Glyph size={Math.round(size * 0.48)} color={tint} />
    </View>
  );
}
