/*
 * Lists the user's branches and moves the app to the one that is tapped. A tap closes the sheet,
 * passes through leaveForms, waits for the change of branch and then goes to the start screen,
 * unless the user has gone on elsewhere. A tap on the current branch only closes the sheet.
 */
import { router } from 'expo-router';
import Check from 'lucide-react-native/icons/check';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useMyWorkspaces } from '@/domain/branches/branchQueries';
import type { WorkspaceBranch } from '@/domain/branches/types';
import { BottomSheet, SheetScroll, Text } from '@/ui';
import { PressableScale } from '@/ui/motion/PressableScale';
import { watchScreen } from '@/ui/overlay/layers';
import { colors, font, radius, space } from '@/ui/tokens';
import { leaveForms } from '../pages/leaveForms';

type BranchPickerSheetProps = { open: boolean; onClose: () => void };

/** Moves the whole app to another branch of the business. */
export function BranchPickerSheet({ open, onClose }: BranchPickerSheetProps) {
  // The list grows up to 60 % of the window and scrolls beyond that: in a window 800 high, from
  // 480 on.
  const { height } = useWindowDimensions();
  // The query is enabled only while the sheet is open. Without data the list is simply empty.
  const branches = useMyWorkspaces({ enabled: open }).data?.items ?? [];
  const activeBranchId = useCurrentBranchId();
  const pick = (branchId: string) => {
    onClose();
    // The move is handed over as a callback, so the change of branch starts only when leaveForms
    // calls it.
    if (branchId !== activeBranchId) leaveForms(() => void moveTo(branchId));
  };
  const moveTo = async (branchId: string) => {
    // The watch has to begin before the await, because what it looks for happens during it. Begun
    // afterwards, it would take the new screen for the starting point and the user would be pulled
    // away from it. If /pos is opened over /orders during the wait, the user stays at /pos.
    const hasGoneOn = watchScreen();
    // If this rejects, the line after it is not reached and the user stays on the same screen.
    await changeBranch(branchId);
    // On a slow line that took a while: whoever opened another screen since, or the cart, is at work there.
    if (!hasGoneOn()) router.replace('/(app)');
  };
  return (
    <BottomSheet visible={open} onClose={onClose} title="Cambiar de sucursal">
      <SheetScroll style={{ maxHeight: height * 0.6 }} contentContainerStyle={styles.list}>
        {branches.map((branch) => (
          <BranchRow
            key={branch.branchId}
            branch={branch}
            isActive={branch.branchId === activeBranchId}
            onPress={() => pick(branch.branchId)}
          />
        ))}
      </SheetScroll>
    </BottomSheet>
  );
}

type BranchRowProps = { branch: WorkspaceBranch; isActive: boolean; onPress: () => void };

/**
 * The city is left out when it is missing or empty, and the minimum height keeps such a row from
 * shrinking below 60.
 */
function BranchRow({ branch, isActive, onPress }: BranchRowProps) {
  return (
    <PressableScale
      role="button"
      aria-label={branch.branchName}
      aria-selected={isActive}
      onPress={onPress}
      style={[styles.row, isActive && styles.active]}
    >
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>
          {branch.branchName}
        </Text>
        {branch.branchCity ? (
          <Text variant="caption" tone="faint" numberOfLines={1}>
            {branch.branchCity}
          </Text>
        ) : null}
      </View>
      {isActive ? <Check size={18} color={colors.accent} /> : null}
    </PressableScale>
  );
}

/**
 * active follows row in the style list, so its tint replaces the field colour. The '22' added to a
 * six-digit hex colour is an opacity of 34 in 255, about 13 %.
 */
const styles = StyleSheet.create({
  list: { gap: space.sm, paddingHorizontal: space.lg, paddingBottom: space.xl },
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    borderRadius: radius.lg,
    backgroundColor: colors.field,
  },
  active: { backgroundColor: `${colors.accent}22` },
  texts: { flex: 1, gap: 2 },
  name: { fontWeight: font.weight.medium },
});
