/*
 * Draws one area of the matrix as a card whose header folds its permissions in and out. It keeps
 * no state: whether it is open, and what is changing, come from the page, and presses go back
 * through the callbacks. The header has the count and the bar even while closed. When open, the
 * groups follow as PermissionRows, below two buttons that switch the whole area unless it is
 * read-only.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { StyleSheet, View } from 'react-native';
import { Button, Card, Text, tabularNums, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import type { MatrixApp, MatrixEntry } from '../roleMatrix';
import { CoverageBar } from './CoverageBar';
import { PermissionRow } from './PermissionRow';

type AppSectionProps = {
  /**
   * Already narrowed by the search, so its counts and groups cover only the permissions found.
   */
  app: MatrixApp;
  expanded: boolean;
  readOnly: boolean;
  /** The permissions whose change is under way. */
  changing: ReadonlySet<string>;
  onToggleExpand: () => void;
  /**
   * Reports the wanted state for a permission's id, not the entry.
   */
  onToggle: (permissionId: string, on: boolean) => void;
  /**
   * Gets whole entries, including those that already have the wanted state or are included by
   * another permission. Sorting these out is left to the receiver.
   */
  onSetMany: (entries: readonly MatrixEntry[], on: boolean) => void;
};

/** What a role may do in one area of the business. */
export function AppSection({
  app: block,
  expanded,
  readOnly,
  changing,
  onToggleExpand,
  onToggle,
  onSetMany,
}: AppSectionProps) {
  const { app, groups, activeCount, total } = block;
  const appColor = useAppColor();
  const Chevron = expanded ? ChevronUp : ChevronDown;
  // Flattens the groups into one call, so the area changes as a single action instead of one per
  // permission. During a search this means the listed permissions alone: with 2 hits of 9, the
  // other 7 are not passed on.
  const setAll = (on: boolean) =>
    onSetMany(
      groups.flatMap(({ perms }) => perms),
      on,
    );
  // The body is mounted only while open. Group labels can serve as keys because roleMatrix gathers
  // entries by label, which makes them unique within an area.
  return (
    <Card style={styles.card}>
      <Pressable
        role="button"
        aria-label={`${app.label}, ${activeCount} de ${total} permisos`}
        aria-expanded={expanded}
        onPress={onToggleExpand}
        style={({ pressed }) => [styles.header, pressed && styles.pressed]}
      >
        <View style={styles.summary}>
          <Text numberOfLines={1} style={styles.name}>
            {app.label}
          </Text>
          <CoverageBar active={activeCount} total={total} color={appColor} height={4} />
        </View>
        <Text variant="caption" tone="muted" style={[tabularNums, styles.count]}>
          {`${activeCount}/${total}`}
        </Text>
        <Chevron size={18} color={colors.textFaint} />
      </Pressable>
      {expanded ? (
        <View style={styles.body}>
          {readOnly ? null : (
            <View style={styles.actions}>
              <Button
                title="Activar todo"
                accessibilityLabel={`Activar todos los permisos de ${app.label}`}
                variant="secondary"
                size="md"
                fullWidth={false}
                onPress={() => setAll(true)}
              />
              <Button
                title="Ninguno"
                accessibilityLabel={`Quitar todos los permisos de ${app.label}`}
                variant="secondary"
                size="md"
                fullWidth={false}
                onPress={() => setAll(false)}
              />
            </View>
          )}
          {groups.map(({ label, perms }) => (
            <View key={label}>
              <Text variant="label" tone="muted" style={styles.group}>
                {label}
              </Text>
              {perms.map((entry) => (
                <PermissionRow
                  key={entry.perm.id}
                  entry={entry}
                  readOnly={readOnly}
                  isChanging={changing.has(entry.perm.id)}
                  onToggle={onToggle}
                />
              ))}
            </View>
          ))}
        </View>
      ) : null}
    </Card>
  );
}

/**
 * The card has no padding of its own, so that the pressable header reaches its edges; header and
 * body bring their own. The zero minWidth in `summary` lets a long name be cut to one line instead
 * of pushing out the count.
 */
const styles = StyleSheet.create({
  card: { padding: 0 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 60,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    borderRadius: 16,
  },
  pressed: { opacity: 0.7 },
  summary: { flex: 1, minWidth: 0, gap: space.sm },
  name: { fontWeight: font.weight.bold },
  // Under one another the bars have the same length.
  count: { minWidth: 40, textAlign: 'right' },
  body: { gap: space.lg, paddingHorizontal: space.lg, paddingBottom: space.lg },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  group: { paddingBottom: space.xs },
});
