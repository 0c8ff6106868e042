/*
 * Draws a card with the user's picture and name that calls `onPress` when pressed. The user comes
 * from the session store and may be missing: the name then falls back to a fixed word and the
 * initials to an empty string, so the card keeps its shape.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { Text } from '@/ui';
import { innerFocusRing } from '@/ui/chips/innerFocusRing';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { UserAvatar } from '../profile/UserAvatar';
import { PremiumSurface } from '../surfaces/PremiumSurface';
import { NetworkDot } from './NetworkDot';

/**
 * The surface takes the full 24 and the pressable inside it one less, 23, so that the pressed
 * background follows the same curve.
 */
const RADIUS = 24;

/** Who is signed in, as the way to their menu. */
export function SidebarProfile({ onPress }: { onPress: () => void }) {
  const user = useCurrentUser();
  return (
    <PremiumSurface radius={RADIUS}>
      <Pressable
        role="button"
        aria-label="Cuenta"
        onPress={onPress}
        style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      >
        <View>
          <UserAvatar url={user?.avatarUrl} initials={initialsOf(user?.name)} size={42} />
          <NetworkDot />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.name}>
            {user?.name || 'Cuenta'}
          </Text>
          <Text variant="caption" tone="muted" numberOfLines={1}>
            Ver perfil y ajustes
          </Text>
        </View>
        <ChevronRight size={21} color={colors.textFaint} />
      </Pressable>
    </PremiumSurface>
  );
}

/**
 * At most two letters, from the first two words: "ana maría lópez" gives "AM" and "Ana" gives "A".
 */
function initialsOf(name: string | null | undefined) {
  // Doubled or outer spaces leave empty strings after the split. Unless dropped, they would use up
  // one of the two places.
  const words = (name ?? '').split(' ').filter(Boolean);
  return words
    .slice(0, 2)
    .map((word) => word.charAt(0).toUpperCase())
    .join('');
}

const styles = StyleSheet.create({
  card: {
    ...innerFocusRing,
    borderRadius: RADIUS - 1,
    minHeight: 66,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  pressed: { backgroundColor: colors.navHighlight },
  texts: { flex: 1 },
  name: { fontWeight: font.weight.medium },
});
