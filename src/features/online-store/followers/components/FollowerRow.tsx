/*
 * Draws one follower as a row: avatar, name over email, and the moment since when they follow.
 */
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { initialsOf } from '@/core/text/initialsOf';
import { PersonAvatar, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import type { Follower } from '../followersQuery';

export function FollowerRow({ follower }: { follower: Follower }) {
  // An empty name falls back just as null does, and the avatar's initials come from the same
  // result, so the two agree.
  const name = follower.name || 'Cliente';
  return (
    <View style={styles.row}>
      <PersonAvatar name={name} initials={initialsOf(name)} size={44} />
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {follower.email}
        </Text>
      </View>
      <Text variant="caption" tone="faint" style={styles.since}>
        {formatDateTime(follower.since)}
      </Text>
    </View>
  );
}

/**
 * The texts take the room that is left and may shrink below their content, so a long email is cut
 * short.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
  // A date stands above its time, and leaves the name its room.
  since: { maxWidth: 88, textAlign: 'right' },
});
