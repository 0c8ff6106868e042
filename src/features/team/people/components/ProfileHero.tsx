/*
 * Heads a person's profile with picture, name, email, badges, role, contact buttons and joining
 * date. Everything arrives as props, and only the access label and the role text are worked out
 * here. Both are displayed and also spoken, through the one label that stands for the whole upper
 * group.
 */
import { StyleSheet, View } from 'react-native';
import { Badge, Card, ContactButtons, PersonAvatar, RowSeparator, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';

/**
 * Side of the picture and of the initials that stand in for it. Half of it, 36, is the radius that
 * makes the picture a circle, and cldSquare gets twice as much, 144.
 */
const PICTURE_SIZE = 72;

type ProfileHeroProps = {
  name: string;
  initials: string;
  email: string;
  avatarUrl?: string | null;
  phone?: string | null;
  isActive: boolean;
  typeLabel: string;
  /** Missing for a person without any role. */
  primaryRoleName?: string | null;
  /**
   * Includes the primary role, so 3 means two more besides the one named.
   */
  roleCount?: number | null;
  /**
   * Already formatted, as it is put into the sentence just as it comes.
   */
  memberSince: string;
};

export function ProfileHero({
  name,
  initials,
  email,
  avatarUrl,
  phone,
  isActive,
  typeLabel,
  primaryRoleName,
  roleCount,
  memberSince,
}: ProfileHeroProps) {
  const accessLabel = isActive ? 'Activo' : 'Sin acceso';
  // Used in the row below the separator and in the label of the group above it, which is read out
  // as a single element. ContactButtons stay outside that group, because children of an accessible
  // View can't be focused on their own.
  const role = roleText(primaryRoleName, roleCount);
  return (
    <Card style={styles.card}>
      <View
        accessible
        accessibilityRole="summary"
        aria-label={`${name}, ${typeLabel}, ${accessLabel}. Rol: ${role}. ${email}`}
        style={styles.person}
      >
        <Picture
          url={cldSquare(avatarUrl, PICTURE_SIZE * 2)}
          style={styles.picture}
          fallback={<PersonAvatar name={name} initials={initials} size={PICTURE_SIZE} />}
        />
        <View style={styles.texts}>
          <Text variant="subtitle" numberOfLines={2} style={styles.strong}>
            {name}
          </Text>
          <Text variant="caption" tone="muted" numberOfLines={1}>
            {email}
          </Text>
          <View style={styles.badges}>
            <Badge label={accessLabel} color={isActive ? colors.success : colors.textMuted} />
            <Badge label={typeLabel} />
          </View>
        </View>
      </View>
      <RowSeparator inset={0} />
      <View>
        <View style={styles.role}>
          <View style={styles.texts}>
            <Text variant="caption" tone="muted">
              Rol
            </Text>
            <Text numberOfLines={1} style={styles.strong}>
              {role}
            </Text>
          </View>
          {phone ? <ContactButtons phone={phone} /> : null}
        </View>
        <Text variant="caption" tone="muted">
          {`En el equipo desde ${memberSince}`}
        </Text>
      </View>
    </Card>
  );
}

/**
 * Names the primary role and counts the others: "Caja" with 3 gives "Caja +2", with 1, 0 or null
 * just "Caja". Without a name the count is ignored.
 */
function roleText(name?: string | null, count?: number | null) {
  if (!name) return 'Sin rol';
  return count && count > 1 ? `${name} +${count - 1}` : name;
}

const styles = StyleSheet.create({
  card: { gap: space.lg },
  person: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  picture: { width: PICTURE_SIZE, height: PICTURE_SIZE, borderRadius: PICTURE_SIZE / 2 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.bold },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, paddingTop: space.xs },
  role: { flexDirection: 'row', alignItems: 'center', gap: space.md },
});
