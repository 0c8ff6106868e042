/*
 * Shows one exception to what a person's role says: the permission, whether it is given or taken
 * and, where set, its branch and expiry. It looks nothing up, as the names arrive ready from the
 * parent. If onRemove is given, the row ends in a button that asks before calling it.
 */
import { StyleSheet, View } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import type { PermissionOverride } from '@/domain/people/types';
import { Badge, confirmDestructive, RemoveButton, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type OverrideRowProps = {
  override: PermissionOverride;
  /**
   * The permission's readable name, which the parent finds by the override's permissionId.
   */
  label: string;
  /** The only branch in which it counts. */
  branchName?: string;
  /** One of the list is being taken away. */
  isRemoving: boolean;
  /** Missing for people who may not. */
  onRemove?: () => void;
};

export function OverrideRow({
  override,
  label,
  branchName,
  isRemoving,
  onRemove,
}: OverrideRowProps) {
  // granted picks both the word and the colour of the badge. Without expiresAt the row says
  // nothing about an end.
  const { granted, expiresAt } = override;
  // The button passes the callback in and exists only where onRemove does, so onConfirm can't be
  // undefined. One message serves both kinds of exception: once it is gone the role decides again,
  // which for a "Revoca" can mean that the permission comes back.
  const askFirst = (onConfirm: () => void) =>
    confirmDestructive({
      title: 'Quitar excepción',
      message: `La persona vuelve a lo que dicta su rol para «${label}».`,
      confirmLabel: 'Quitar',
      cancelLabel: 'No',
      onConfirm,
    });
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.label}>
          {label}
        </Text>
        <View style={styles.facts}>
          <Badge
            label={granted ? 'Concede' : 'Revoca'}
            color={granted ? colors.success : colors.danger}
          />
          {branchName ? (
            <Text variant="caption" tone="muted">
              {`solo en ${branchName}`}
            </Text>
          ) : null}
          {expiresAt ? (
            <Text variant="caption" tone="muted">
              {`vence ${formatDate(expiresAt)}`}
            </Text>
          ) : null}
        </View>
      </View>
      {onRemove ? (
        <RemoveButton
          label={`Quitar excepción de ${label}`}
          disabled={isRemoving}
          onPress={() => askFirst(onRemove)}
        />
      ) : null}
    </View>
  );
}

/**
 * The facts wrap, so a long branch name moves the expiry to the next line. With minWidth 0 the
 * texts can shrink below their content and leave room for the button.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.md },
  texts: { flex: 1, minWidth: 0, gap: space.xs },
  label: { fontWeight: font.weight.medium },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
});
