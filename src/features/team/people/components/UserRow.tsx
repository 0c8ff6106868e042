/*
 * Draws one person as a pressable row with avatar, name, type and email. Somebody inactive gets
 * the SWITCHED_OFF style and a badge.
 */
import { View } from 'react-native';
import type { User } from '@/core/session/types';
import { userInitials, userLabel } from '@/domain/people/userNames';
import { userTypeLabel } from '@/domain/people/userTypes';
import { Badge, ListRow, PersonAvatar } from '@/ui';
import { colors, SWITCHED_OFF } from '@/ui/tokens';

/**
 * The spoken label is built separately from the visible texts: it leaves out the email and says
 * "inactivo" itself, so that the state doesn't depend on seeing the style or the badge.
 */
export function UserRow({ user, onPress }: { user: User; onPress: () => void }) {
  const name = userLabel(user);
  const type = userTypeLabel(user.userType);
  const { isActive, email } = user;
  return (
    <View style={!isActive && SWITCHED_OFF}>
      <ListRow
        title={name}
        subtitle={`${type} · ${email}`}
        subtitleLines={1}
        leading={<PersonAvatar name={name} initials={userInitials(user)} />}
        trailing={isActive ? null : <Badge label="Inactivo" color={colors.textMuted} />}
        accessibilityLabel={`${name}, ${type}${isActive ? '' : ', inactivo'}`}
        onPress={onPress}
      />
    </View>
  );
}
