/*
 * Draws one permission with its label, a warning sign if it is sensitive, and a switch. A
 * permission that comes with another one appears switched on and names the one that includes it.
 * Such a switch is disabled, since turning it off would not take away what the other permission
 * brings.
 */
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { Toggle } from '@/ui/select/Toggle';
import { colors, space } from '@/ui/tokens';
import { isActive, type MatrixEntry } from '../roleMatrix';

type PermissionRowProps = {
  entry: MatrixEntry;
  readOnly: boolean;
  /** Its change is under way. */
  isChanging: boolean;
  /**
   * Called with the permission's id and the state the switch was moved to.
   */
  onToggle: (permissionId: string, on: boolean) => void;
};

/**
 * A change under way only dims the switch and does not disable it, so it can be pressed again
 * before the first change has ended. Read-only and included rows are both dimmed and disabled.
 */
export function PermissionRow({ entry, readOnly, isChanging, onToggle }: PermissionRowProps) {
  const { perm, label, actionType, impliedByLabel } = entry;
  const appColor = useAppColor();
  const isIncluded = impliedByLabel !== undefined;
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text numberOfLines={2}>{label}</Text>
        {isIncluded ? (
          <Text variant="caption" style={{ color: appColor }}>
            {`Incluido por «${impliedByLabel}»`}
          </Text>
        ) : null}
      </View>
      {actionType === 'sensitive' ? (
        <View accessible role="img" aria-label="Permiso sensible">
          <TriangleAlert size={16} color={colors.warning} />
        </View>
      ) : null}
      <View style={(isChanging || isIncluded || readOnly) && styles.dimmed}>
        <Toggle
          label={label}
          hint={isIncluded ? `Incluido por ${impliedByLabel}` : undefined}
          value={isActive(entry)}
          disabled={readOnly || isIncluded}
          onValueChange={(on) => onToggle(perm.id, on)}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, minHeight: 48 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  dimmed: { opacity: 0.5 },
});
