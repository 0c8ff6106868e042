/*
 * Shows who is signed in at the top of the profile menu: avatar, name, email and, when the caller
 * knows it, the business. The user comes from the session store, the business from outside.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { UserAvatar } from './UserAvatar';

export function ProfileHeader({ business }: { business?: string }) {
  const user = useCurrentUser();
  // 'ana' gives 'A'. A missing user or an empty name gives '', for which UserAvatar shows a
  // question mark, while the name line falls back to 'Cuenta'.
  const initial = (user?.name ?? '').charAt(0).toUpperCase();
  return (
    <View style={styles.header}>
      <View style={styles.ring}>
        <UserAvatar url={user?.avatarUrl} initials={initial} size={52} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {user?.name || 'Cuenta'}
        </Text>
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {user?.email ?? ''}
        </Text>
        {business ? (
          <Text variant="caption" tone="muted" numberOfLines={1}>
            {business}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingBottom: space.lg,
  },
  ring: { borderRadius: 999, borderWidth: 1.5, borderColor: 'rgba(255,255,255,0.14)' },
  texts: { flex: 1, gap: 1 },
  name: { fontSize: font.size.md, fontWeight: font.weight.medium },
});
