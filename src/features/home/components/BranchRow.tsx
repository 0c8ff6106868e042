import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Store from 'lucide-react-native/icons/store';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { PressableScale } from '@/ui/motion/PressableScale';
import { colors, font, radius, space } from '@/ui/tokens';
import type { useHomeDashboard } from '../dashboard/useHomeDashboard';
import { OpenStatusChip } from './OpenStatusChip';

type BranchRowProps = {
  branch: ReturnType<typeof useHomeDashboard>['branch'];
  onChange: () => void;
};

/** Whose day it is, and whether its doors are open. */
export function BranchRow({ branch, onChange }: BranchRowProps) {
  const { isLoading, name, count, openStatus, timeZone } = branch;
  const hasChoice = count > 1 && name;
  // Its room is kept until it is sure that nothing comes, so that the day below stays where it is.
  if (!hasChoice && !openStatus && !isLoading) return null;
  if (count === 1 && openStatus?.reason === 'no_schedule') return null;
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
