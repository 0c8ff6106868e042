/*
 * Draws the line above the day's cards: a button naming the branch where there is a choice of
 * several, and the chip telling whether its doors are open. Both come from the dashboard's branch
 * data, and a press on the button goes to onChange. The rest of the code decides when the row may
 * vanish without moving the cards below it.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Store from 'lucide-react-native/icons/store';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLasts } from '@/core/timing/useLasts';
import { Text } from '@/ui';
import { PressableScale } from '@/ui/motion/PressableScale';
import { colors, font, radius, space } from '@/ui/tokens';
import type { useHomeDashboard } from '../dashboard/useHomeDashboard';
import { OpenStatusChip } from './OpenStatusChip';

/** Until then the cards below are still arriving themselves. */
const SETTLED_MS = 400;

type BranchRowProps = {
  branch: ReturnType<typeof useHomeDashboard>['branch'];
  /** Whether the day stands below already. */
  isDayShown: boolean;
  onChange: () => void;
};

/** Whose day it is, and whether its doors are open. */
export function BranchRow({ branch, isDayShown, onChange }: BranchRowProps) {
  const { isLoading, name, count, openStatus, timeZone } = branch;
  // Used as a condition alone: with several branches but no name yet, there is no button to label.
  const hasChoice = count > 1 && name;
  // A single branch without a schedule has neither button nor chip, as OpenStatusChip draws
  // nothing for 'no_schedule'.
  const isEmpty = count === 1 && openStatus?.reason === 'no_schedule';
  const isDayRead = useLasts(isDayShown, SETTLED_MS);
  // Goes from false to true once and isn't reset while the row is mounted. It is set during
  // render, so React renders again before painting; the !keepsRoom test stops that from looping.
  const [keepsRoom, setKeepsRoom] = useState(false);
  // Where it is known late that nothing comes, people are about to press something in the day below.
  if (isDayRead && !isEmpty && !keepsRoom) setKeepsRoom(true);
  // While loading, the row is drawn without content and holds its minimum height.
  if (!hasChoice && !openStatus && !isLoading) return null;
  // Known to be empty early, the row goes away; known late, it stays as a blank strip 36 high.
  if (isEmpty && !keepsRoom) return null;
  return (
    <View style={styles.row}>
      {hasChoice ? (
        <PressableScale
          role="button"
          aria-label={`Sucursal ${name}. Cambiar de sucursal`}
          hitSlop={4}
          onPress={onChange}
          style={styles.chip}
        >
          <Store size={16} color={colors.textMuted} />
          <Text variant="caption" numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <ChevronRight size={16} color={colors.textFaint} />
        </PressableScale>
      ) : null}
      {openStatus ? <OpenStatusChip status={openStatus} timeZone={timeZone} /> : null}
    </View>
  );
}

const ROW_HEIGHT = 36;

const styles = StyleSheet.create({
  row: {
    minHeight: ROW_HEIGHT,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.sm,
  },
  chip: {
    maxWidth: '100%',
    minHeight: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
    backgroundColor: colors.surface,
  },
  name: { flexShrink: 1, fontWeight: font.weight.bold },
});
