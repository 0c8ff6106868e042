import CircleCheck from 'lucide-react-native/icons/circle-check';
import Info from 'lucide-react-native/icons/info';
import OctagonAlert from 'lucide-react-native/icons/octagon-alert';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { colors, font, radius, space } from '../tokens';
import { IconTile } from '../visuals/IconTile';

type CalloutVariant = 'info' | 'warning' | 'danger' | 'success';

type CalloutProps = {
  variant?: CalloutVariant;
  title: string;
  description?: string;
  children?: ReactNode;
  icon?: Icon;
  action?: { label: string; onPress: () => void };
};

const ICONS: Record<CalloutVariant, Icon> = {
  info: Info,
  warning: TriangleAlert,
  danger: OctagonAlert,
  success: CircleCheck,
};

export function Callout({
  variant = 'info',
  title,
  description,
  children,
  icon = ICONS[variant],
  action,
}: CalloutProps) {
  const tone = colors[variant];
  return (
    <View style={[styles.box, { backgroundColor: `${tone}14`, borderColor: `${tone}33` }]}>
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
