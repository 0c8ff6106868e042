/*
 * Shows whose account it is in one row: picture, name and e-mail, each text kept to one line. It
 * also draws without a user, with a dash for the name.
 */
import { StyleSheet, View } from 'react-native';
import type { User } from '@/core/session/types';
import { UserAvatar } from '@/shell/profile/UserAvatar';
import { Card, Text } from '@/ui';
import { space } from '@/ui/tokens';

export function PersonCard({ user }: { user: User | null }) {
  // One letter in upper case: "ana soto" gives "A".
  const initial = (user?.name ?? '').charAt(0).toUpperCase();
  return (
    <Card style={styles.card}>
      <UserAvatar url={user?.avatarUrl} initials={initial} size={52} />
      <View style={styles.texts}>
        <Text variant="subtitle" numberOfLines={1}>
          {user?.name || '—'}
        </Text>
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {user?.email}
        </Text>
      </View>
    </Card>
  );
}

/**
 * `flex: 1` gives the texts the width that the avatar leaves, so a long name is cut instead of
 * pushing past the card.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  texts: { flex: 1, gap: 2 },
});
