/*
 * Draws the head of the account: an avatar made of initials, a greeting with the e-mail below it,
 * and a button that signs out. Everything comes from the props, and the only action is handed back
 * to the caller through `onSignOut`.
 */
import LogOut from 'lucide-react-native/icons/log-out';
import { StyleSheet, View } from 'react-native';
import type { AccountProfile } from '@/core/api/accountApi';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { PageHeading } from '@/ui/screen/PageHeading';
import { authColors, font, radius, space } from '@/ui/tokens';

type ProfileRowProps = {
  account: AccountProfile['account'];
  /**
   * Blocks only the sign-out button and fades it. The rest of the row looks the same.
   */
  disabled: boolean;
  onSignOut: () => void;
};

/**
 * The avatar is hidden from screen readers, since the greeting and the e-mail already say whose
 * account it is. The sign-out button shows only an icon, so its label is what they read.
 */
export function ProfileRow({ account, disabled, onSignOut }: ProfileRowProps) {
  const { firstName, lastName, email } = account;
  // A missing name adds an empty string: "ana" and "Rojas" give "aR", shown as "AR", while "ana"
  // alone gives "A". With neither name the result is empty and the avatar falls back to "?".
  const initials = [firstName, lastName].map((name) => name?.charAt(0) ?? '').join('');
  return (
    <View style={styles.row}>
      <View aria-hidden style={styles.avatar}>
        <Text style={styles.initials}>{initials.toUpperCase() || '?'}</Text>
      </View>
      <View style={styles.texts}>
        <PageHeading
          title={`Hola, ${firstName || 'de nuevo'}`}
          numberOfLines={1}
          style={styles.greeting}
        />
        <Text variant="caption" numberOfLines={1} style={{ color: authColors.textMuted }}>
          {email}
        </Text>
      </View>
      <Pressable
        role="button"
        aria-label="Cerrar sesión"
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onSignOut}
        style={({ pressed }) => [styles.signOut, (disabled || pressed) && styles.faded]}
      >
        <LogOut size={18} color={authColors.iconMuted} />
      </Pressable>
    </View>
  );
}

/**
 * `faded` serves both the pressed and the disabled state of the sign-out button.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  avatar: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: authColors.accentSoftBorder,
    backgroundColor: authColors.accentSoftBg,
  },
  initials: { fontWeight: font.weight.bold, color: authColors.accent },
  texts: { flex: 1, gap: 2 },
  greeting: { fontSize: font.size.lg, fontWeight: font.weight.black, color: authColors.text },
  signOut: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: authColors.border,
  },
  faded: { opacity: 0.5 },
});
