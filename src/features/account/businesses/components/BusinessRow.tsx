/*
 * Draws one tappable row of a business: store icon, name over role label, and a trailing mark that
 * is either a chevron or a spinner. The row keeps no state of its own, so the caller decides
 * through its props when it can be tapped and when it shows progress.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Store from 'lucide-react-native/icons/store';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { AccountBusiness } from '@/core/api/accountApi';
import { PressableScale, Text } from '@/ui';
import { authColors, font, radius, space } from '@/ui/tokens';
import { businessRoleLabel } from '../../rules/businessRoleLabel';

type BusinessRowProps = {
  business: AccountBusiness;
  /**
   * Swaps the chevron for the spinner and marks the row as busy for screen readers. It doesn't
   * block taps by itself: `disabled` does that.
   */
  entering: boolean;
  disabled: boolean;
  onPress: () => void;
};

/**
 * A disabled row fades only while it isn't the one being entered. With both flags set it keeps
 * full opacity and shows the spinner, so the chosen row stands out from others that merely wait.
 */
export function BusinessRow({ business, entering, disabled, onPress }: BusinessRowProps) {
  return (
    <PressableScale
      role="button"
      aria-label={`Entrar a ${business.name}`}
      aria-disabled={disabled}
      aria-busy={entering}
      disabled={disabled}
      scaleTo={0.98}
      onPress={onPress}
      style={[styles.row, disabled && !entering && styles.waiting]}
    >
      <View style={styles.icon}>
        <Store size={20} color={authColors.accent} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {business.name}
        </Text>
        <Text variant="caption" style={{ color: authColors.textMuted }}>
          {businessRoleLabel(business.userType)}
        </Text>
      </View>
      {entering ? (
        <ActivityIndicator size="small" color={authColors.accent} />
      ) : (
        <ChevronRight size={18} color={authColors.icon} />
      )}
    </PressableScale>
  );
}

/**
 * `texts` takes the width left over, so a long name is cut to one line and doesn't push the
 * trailing icon out.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 68,
    paddingHorizontal: space.md,
    paddingVertical: space.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: authColors.border,
    backgroundColor: authColors.surface,
  },
  waiting: { opacity: 0.55 },
  icon: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: authColors.accentSoftBg,
  },
  texts: { flex: 1, gap: 2 },
  name: { fontWeight: font.weight.bold, color: authColors.text },
});
