import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SHEET_BG } from '../sheet/sheetTokens';
import { space } from '../tokens';
import type { useCenteredChip } from './useCenteredChip';
import { useSidewaysScroll } from './useSidewaysScroll';

const FADE_WIDTH = 28;

type ChipRowProps = {
  children: ReactNode;
  /** The "#RRGGBB" colour behind the row, into which the chips run out. */
  bg?: string;
  /** Of `useCenteredChip`, for a row whose active chip stays in sight. */
  row?: ReturnType<typeof useCenteredChip>['row'];
};

export function ChipRow({ children, bg = SHEET_BG, row }: ChipRowProps) {
  const scrollView = useSidewaysScroll();
  return (
    <View>
      <ScrollView
        ref={scrollView}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.chips}
        {...row}
      >
        {children}
      </ScrollView>
      <LinearGradient
        colors={[`${bg}00`, bg]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={styles.fade}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { gap: space.sm, paddingRight: FADE_WIDTH },
  fade: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 0,
    width: FADE_WIDTH,
    pointerEvents: 'none',
  },
});
