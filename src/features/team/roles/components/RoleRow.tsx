/*
 * Draws one role as a pressable line with its icon, a muted description and a badge for system
 * roles. Beside it stands a separate edit button, which needs both an onEdit handler and a role
 * that is not a system one. The icon takes the role's own colour if that begins with '#', and the
 * app colour otherwise.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import Shield from 'lucide-react-native/icons/shield';
import { StyleSheet, View } from 'react-native';
import { type Role, roleScopeLabel } from '@/domain/people/roles/role';
import { Badge, IconRow, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, space } from '@/ui/tokens';

type RoleRowProps = {
  role: Role;
  onOpen: () => void;
  /** Missing for people who may not change roles. */
  onEdit?: () => void;
};

export function RoleRow({ role, onOpen, onEdit }: RoleRowProps) {
  const { name, colorHex, isSystem } = role;
  const appColor = useAppColor();
  return (
    <View style={styles.line}>
      <View style={styles.row}>
        <IconRow
          icon={Shield}
          tone={colorHex?.startsWith('#') ? colorHex : appColor}
          title={name}
          subtitle={
            <Text variant="caption" tone="muted">
              {describe(role)}
            </Text>
          }
          trailing={isSystem ? <Badge label="Sistema" color={colors.textFaint} /> : null}
          accessibilityLabel={`Rol ${name}${isSystem ? ', de sistema' : ''}`}
          accessibilityHint="Ver y editar sus permisos"
          onPress={onOpen}
        />
      </View>
      {onEdit && !isSystem ? (
        <Pressable
          role="button"
          aria-label={`Editar ${name}`}
          hitSlop={8}
          onPress={onEdit}
          style={({ pressed }) => [styles.edit, pressed && styles.pressed]}
        >
          <Pencil size={16} color={colors.textMuted} />
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * Spaces within a part and before each dot are no-break, so a line can break only after a dot.
 * Level 2 with 4 users reads "Nivel 2 · (scope) · 4 usuarios". A count of 0 is still shown,
 * because the test is for a number and not for truth; without a number the part is left out.
 */
const describe = ({ hierarchyLevel, scope, userCount }: Role) =>
  [
    `Nivel ${hierarchyLevel}`,
    roleScopeLabel(scope),
    ...(typeof userCount === 'number' ? [`${userCount} usuarios`] : []),
  ]
    // A narrow phone shows several lines, which begin with a whole part.
    .map((part) => part.replaceAll(' ', '\u00a0'))
    .join('\u00a0· ');

/**
 * `row` takes the remaining width and may shrink below its content, which keeps a long name from
 * pushing the edit button out.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  row: { flex: 1, minWidth: 0 },
  edit: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
    backgroundColor: colors.field,
  },
  pressed: { backgroundColor: colors.fieldFocus },
});
