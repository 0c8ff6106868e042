/*
 * Shows the error of a form in a tinted box that is announced as an alert. The text comes through
 * a hook that also learns whether the next attempt runs, so what shows need not equal the message
 * passed in.
 */
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { authColors, radius, space, withAlpha } from '@/ui/tokens';
import { useSteadyError } from './useSteadyError';

type AuthErrorBoxProps = {
  message?: string | null;
  /** The next attempt runs. */
  pending?: boolean;
};

export function AuthErrorBox({ message, pending = false }: AuthErrorBoxProps) {
  const text = useSteadyError(message, pending);
  // An empty string draws nothing either, so no empty box appears.
  if (!text) return null;
  return (
    <View role="alert" style={styles.box}>
      <View style={styles.icon}>
        <CircleAlert size={16} color={authColors.danger} />
      </View>
      <Text variant="caption" style={styles.message}>
        {text}
      </Text>
    </View>
  );
}

/**
 * The icon's padding is (20 - 16) / 2 = 2, from line height and icon size; change them together.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: withAlpha(authColors.danger, 0.25),
    backgroundColor: withAlpha(authColors.danger, 0.1),
  },
  // On the middle of the first line.
  icon: { paddingTop: 2 },
  message: { flex: 1, lineHeight: 20, color: authColors.danger },
});
