/*
 * Draws one app as a coloured tile, either an icon alone or a wide row with the name beside it.
 * Whether the app is active decides the corners, border, shadow and icon, and adds a marker at the
 * left. The press goes to the caller with the app itself, while the name shown by a long press is
 * state of the tile alone.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { memo, type Ref, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { NavApp } from '@/core/navigation/navigationData';
import { NotificationDot, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, space, withAlpha } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';

type AppRailItemProps = {
  ref?: Ref<View>;
  app: NavApp;
  isActive: boolean;
  /** A whole row, with the app's name beside its icon. */
  expanded: boolean;
  onSelect: (app: NavApp) => void;
  /** Something in the app has not been seen yet. */
  dot: boolean;
};

/**
 * memo skips the drawing when no prop has changed, so the gain depends on the caller passing the
 * same app object and the same onSelect each time.
 */
export const AppRailItem = memo(function AppRailItem({
  ref,
  app,
  isActive,
  expanded,
  onSelect,
  dot,
}: AppRailItemProps) {
  // True from a long press until that press ends. It has no effect in a wide row, where the name
  // is there already.
  const [isNameShown, setNameShown] = useState(false);
  return (
    <View ref={ref} style={expanded ? styles.row : styles.item}>
      <Pressable
        role="button"
        aria-label={app.label}
        aria-selected={isActive}
        accessibilityHint="Mantené presionado para ver el nombre del módulo"
        onPress={() => onSelect(app)}
        onLongPress={() => setNameShown(true)}
        onPressOut={() => setNameShown(false)}
        style={({ pressed }) => [
          styles.tile,
          expanded && styles.wide,
          tileLook(app.color, isActive),
          pressed && styles.pressed,
        ]}
      >
        {isActive ? <View style={styles.marker} /> : null}
        <LinearGradient
          colors={['rgba(255,255,255,0.15)', 'rgba(255,255,255,0)', 'rgba(0,0,0,0.16)']}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 1 }}
          style={[styles.sheen, { borderRadius: radiusOf(isActive) }]}
        />
        <AppIcon app={app} isActive={isActive} />
        {expanded ? (
          <Text variant="caption" tone={isActive ? 'default' : 'muted'}>
            {app.label}
          </Text>
        ) : null}
        {dot ? <NotificationDot /> : null}
      </Pressable>
      {isNameShown && !expanded ? (
        <Text numberOfLines={2} style={styles.name}>
          {app.label}
        </Text>
      ) : null}
    </View>
  );
});

function AppIcon({ app, isActive }: Pick<AppRailItemProps, 'app' | 'isActive'>) {
  const Icon = NAV_ICONS[app.icon];
  // Only 'Home' turns solid when active. Its lines then take the app's colour, which is also the
  // tile's background, so they look cut out of the filled shape.
  const isFilled = isActive && app.icon === 'Home';
  return (
    <Icon
      size={27}
      strokeWidth={1.8}
      color={isFilled ? app.color : colors.text}
      fill={isFilled ? colors.text : 'none'}
    />
  );
}

/**
 * Used for the tile and for the sheen upon it, whose corners must agree. At the smallest size of
 * 48 by 48, a radius of 24 gives a circle and 16 a rounded square.
 */
const radiusOf = (isActive: boolean) => (isActive ? 16 : 24);

/**
 * The border needs a colour of six hex digits: '#112233' becomes '#11223344', where the last two
 * digits are an opacity of 68 in 255, about 27 %. A short or named colour would not survive the
 * added digits.
 */
const tileLook = (color: string, isActive: boolean) => ({
  backgroundColor: color,
  borderRadius: radiusOf(isActive),
  borderColor: isActive ? colors.navHighlight : `${color}44`,
  boxShadow: `0 3px 8px ${withAlpha(color, isActive ? 0.18 : 0.06)}`,
});

/**
 * The marker is centred on a tile of the smallest height: 12 above it, 24 for itself and 12 below
 * make 48. A taller tile would leave it above the middle.
 */
const styles = StyleSheet.create({
  item: { alignItems: 'center' },
  row: { alignSelf: 'stretch' },
  marker: {
    position: 'absolute',
    left: -8,
    top: 12,
    width: 3,
    height: 24,
    borderRadius: 2,
    backgroundColor: colors.text,
  },
  tile: {
    minWidth: 48,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: StyleSheet.hairlineWidth,
  },
  wide: {
    flexDirection: 'row',
    justifyContent: 'flex-start',
    gap: space.md,
    paddingHorizontal: space.md,
  },
  sheen: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  pressed: { opacity: 0.8 },
  name: { width: 68, marginTop: 4, fontSize: 11, lineHeight: 14, textAlign: 'center' },
});
