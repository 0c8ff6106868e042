/*
 * Draws one branch as a pressable row: an initial in a badge, the name, and whatever else is known
 * about it. The star for an owner, the city and the role badges each appear only if the branch has
 * them, so a row may be as short as its name. It keeps no state and reports a press to the caller,
 * which knows the branch.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import MapPin from 'lucide-react-native/icons/map-pin';
import Star from 'lucide-react-native/icons/star';
import { StyleSheet, View } from 'react-native';
import type { WorkspaceBranch } from '@/domain/branches/types';
import { Badge, PressableScale, Text } from '@/ui';
import { useKeptClear } from '@/ui/toast/keptClear';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type BranchRowProps = { ws: WorkspaceBranch; onPress: () => void };

/**
 * Role names serve as keys of the badges, so they have to be unique within one branch.
 */
export function BranchRow({ ws, onPress }: BranchRowProps) {
  // Trimmed first, so that " centro" gives "C" and not a blank. A name of nothing but spaces
  // leaves an empty string, which is falsy and becomes "?".
  const initial = ws.branchName.trim().charAt(0).toUpperCase() || '?';
  const view = useKeptClear();
  // The initial ignores the system's font scaling, since its box is a fixed 48 by 48. The name may
  // grow over three lines instead, and the label names the branch to a screen reader.
  return (
    <PressableScale
      ref={view}
      role="button"
      aria-label={`Entrar a ${ws.branchName}`}
      haptic
      scaleTo={0.98}
      onPress={onPress}
      style={styles.row}
    >
      <View style={styles.badge}>
        <Text maxFontSizeMultiplier={1} style={styles.initial}>
          {initial}
        </Text>
      </View>
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text numberOfLines={3} style={styles.name}>
            {ws.branchName}
          </Text>
          {ws.isOwner ? <Star size={14} color={colors.warning} fill={colors.warning} /> : null}
        </View>
        {ws.branchCity ? (
          <View style={styles.line}>
            <MapPin size={12} color={colors.textFaint} />
            <Text variant="caption" tone="muted" numberOfLines={1} style={styles.city}>
              {ws.branchCity}
            </Text>
          </View>
        ) : null}
        {ws.roles.length > 0 ? (
          <View style={styles.roles}>
            {ws.roles.map(({ roleName }) => (
              <Badge key={roleName} label={roleName} color={colors.accent} />
            ))}
          </View>
        ) : null}
      </View>
      <ChevronRight size={18} color={colors.textFaint} />
    </PressableScale>
  );
}

/**
 * The texts take the width that the badge and the chevron leave. Within them the name and the city
 * may shrink, without which a long one would push past the star or the edge.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  badge: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: withAlpha(colors.accent, 0.14),
  },
  initial: { fontSize: font.size.lg, fontWeight: font.weight.black, color: colors.accent },
  texts: { flex: 1, gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, fontWeight: font.weight.bold },
  city: { flexShrink: 1 },
  roles: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 2 },
});
