/*
 * Heads the menu with the app's name and a second line for the current branch. The branch id from
 * the session is looked up among the user's workspaces, then in the names already known, and the
 * app's description fills in when neither has it. Pressing the title opens the branch picker,
 * whose open state lives here, while closing the menu is left to the caller.
 */
import ChevronsUpDown from 'lucide-react-native/icons/chevrons-up-down';
import X from 'lucide-react-native/icons/x';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { NavApp } from '@/core/navigation/navigationData';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useKnownBranchName } from '@/domain/branches/branchNames';
import { useMyWorkspaces } from '@/domain/branches/branchQueries';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { BranchPickerSheet } from '../rail/BranchPickerSheet';

/**
 * Leaving out `onClose` also leaves out the close button.
 */
type SidebarTitleProps = { app: NavApp; onClose?: () => void };

/** The app and the branch, which can be changed here by whoever works in several. */
export function SidebarTitle({ app, onClose }: SidebarTitleProps) {
  const [isPickerOpen, setPickerOpen] = useState(false);
  // Empty as long as the query has no data, so until then the title can't be pressed.
  const branches = useMyWorkspaces().data?.items ?? [];
  const activeBranchId = useCurrentBranchId();
  // A device that starts without a network knows its branch, too.
  const knownName = useKnownBranchName(activeBranchId);
  // Undefined until the workspaces are there, and also when the current branch is not among them.
  const branch = branches.find(({ branchId }) => branchId === activeBranchId);
  // Where both names exist, the one from the workspaces wins. With neither, this stays undefined
  // and the description is shown on a single line, while a branch name may take three.
  const branchName = branch?.branchName ?? knownName;
  // With one workspace there is nothing to choose: the press is disabled and the chevrons are
  // gone. From two on, both are there.
  const canSwitch = branches.length > 1;
  return (
    <View style={styles.row}>
      <View style={[styles.bar, { backgroundColor: app.color }]} />
      <Pressable
        role="button"
        aria-label="Cambiar de sucursal"
        disabled={!canSwitch}
        onPress={() => setPickerOpen(true)}
        style={({ pressed }) => [styles.title, pressed && styles.pressed]}
      >
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.app}>
            {app.label}
          </Text>
          {/* The name that takes its place has one line, as a rule: the menu below must not move then. */}
          <Text tone="muted" numberOfLines={branchName ? 3 : 1} style={styles.branch}>
            {branchName ?? app.description}
          </Text>
        </View>
        {canSwitch ? <ChevronsUpDown size={16} color={colors.textMuted} /> : null}
      </Pressable>
      {onClose ? (
        <Pressable
          role="button"
          aria-label="Cerrar menú"
          hitSlop={8}
          onPress={onClose}
          style={({ pressed }) => [styles.close, pressed && styles.pressed]}
        >
          <X size={18} color={colors.textMuted} />
        </Pressable>
      ) : null}
      <BranchPickerSheet open={isPickerOpen} onClose={() => setPickerOpen(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingTop: space.lg,
    paddingHorizontal: space.md,
  },
  bar: { alignSelf: 'stretch', width: 3, borderRadius: 2 },
  title: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  texts: { flexShrink: 1 },
  app: { fontSize: 24, lineHeight: 30, fontWeight: font.weight.medium },
  branch: { fontSize: 15, lineHeight: 21 },
  pressed: { opacity: 0.7 },
  close: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    borderWidth: 1,
    borderColor: colors.navBorder,
    backgroundColor: colors.navCard,
  },
});
