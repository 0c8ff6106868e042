/*
 * Draws a tinted box with an icon, a title and optional details, either open or folded to one
 * pressable line. One tone picked by the variant colours border, background, icon and action, so
 * the two forms look alike. A folded box opens on the first press and has no way back, since the
 * state is only ever set to false.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Info from 'lucide-react-native/icons/info';
import OctagonAlert from 'lucide-react-native/icons/octagon-alert';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { useKeptClear } from '../toast/keptClear';
import { colors, font, radius, space } from '../tokens';
import { IconTile } from '../visuals/IconTile';

type CalloutVariant = 'info' | 'warning' | 'danger' | 'success';

type CalloutProps = {
  /** For what somebody has to hear at once, such as why a press did nothing. */
  role?: 'alert';
  variant?: CalloutVariant;
  title: string;
  description?: string;
  children?: ReactNode;
  icon?: Icon;
  action?: { label: string; onPress: () => void };
  /** Shows only its title until it is touched, above what people work with. */
  startsFolded?: boolean;
};

const ICONS: Record<CalloutVariant, Icon> = {
  info: Info,
  warning: TriangleAlert,
  danger: OctagonAlert,
  success: CircleCheck,
};

/**
 * The order of the parameters counts: the default icon is looked up by the variant, which must
 * already have its own default. An icon that is passed in wins.
 */
export function Callout({
  role,
  variant = 'info',
  title,
  description,
  children,
  icon = ICONS[variant],
  action,
  startsFolded = false,
}: CalloutProps) {
  const tone = colors[variant];
  // The prop only gives the first value; changing it later neither folds nor opens a mounted box.
  const [isFolded, setFolded] = useState(startsFolded);
  // Has to run before the folded return, because hooks must be called in the same order on every
  // render. The ref is attached only in the open form with an action.
  const button = useKeptClear(action !== undefined);
  // The suffixes are hex alpha, 14 for about 8% and 33 for 20%, so the tone has to be a six-digit
  // hex colour.
  const look = [styles.box, { backgroundColor: `${tone}14`, borderColor: `${tone}33` }];
  // The role, the description, the children and the action wait for the open form.
  if (isFolded) {
    const Glyph = icon;
    return (
      <Pressable
        role="button"
        aria-label={title}
        aria-expanded={false}
        onPress={() => setFolded(false)}
        style={({ pressed }) => [look, styles.folded, pressed && styles.pressed]}
      >
        <Glyph size={20} color={tone} />
        <Text numberOfLines={2} style={[styles.strong, styles.foldedTitle]}>
          {title}
        </Text>
        <ChevronDown size={18} color={colors.textMuted} />
      </Pressable>
    );
  }
  return (
    <View role={role} aria-live={role && 'polite'} style={look}>
      <IconTile icon={icon} tint={tone} size={36} />
      <View style={styles.texts}>
        <Text style={styles.strong}>{title}</Text>
        {description ? (
          <Text variant="caption" tone="muted">
            {description}
          </Text>
        ) : null}
        {children}
        {action && (
          <Pressable
            ref={button}
            role="button"
            aria-label={action.label}
            hitSlop={6}
            onPress={action.onPress}
            style={({ pressed }) => [styles.action, pressed && styles.pressed]}
          >
            <Text variant="caption" style={[styles.strong, { color: tone }]}>
              {action.label}
            </Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.lg,
    borderWidth: 1,
  },
  folded: { alignItems: 'center', minHeight: 44, paddingVertical: space.xs },
  foldedTitle: { flex: 1 },
  texts: { flex: 1, gap: space.xs },
  strong: { fontWeight: font.weight.bold },
  // With the touch margin a finger has 44 points to hit.
  action: {
    alignSelf: 'flex-start',
    minHeight: 32,
    justifyContent: 'center',
    borderRadius: 4,
    outlineOffset: 4,
  },
  pressed: { opacity: 0.6 },
});
