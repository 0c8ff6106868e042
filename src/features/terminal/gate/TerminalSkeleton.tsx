/*
 * Fills the terminal's place with grey shapes while it isn't ready, yet already answers the
 * command that opens the cart. Mounting raises a flag in the shell's store and unmounting lowers
 * it, so the flag lives exactly as long as this placeholder.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useNavCommand } from '@/core/navigation/navCommands';
import { COMPACT_HEADER_HEIGHT, SubAppHeader } from '@/shell/header/SubAppHeader';
import { shellStore } from '@/shell/shellStore';
import { Screen, Skeleton } from '@/ui';
import { radius, space } from '@/ui/tokens';
import { ProductListSkeleton } from '../catalog/ProductListSkeleton';
import { GRID_CONTENT_PAD } from '../catalog/productGridColumns';

/**
 * Each width doubles as the React key of its chip, so no two may be equal.
 */
const CHIP_WIDTHS = [84, 132, 108];

/**
 * Offers the cart already, and keeps the quick actions' room: buttons that joined the dock later would move
 * the others under a finger.
 */
export function TerminalSkeleton({ onOpenCart }: { onOpenCart: () => void }) {
  useNavCommand('pos.cart', onOpenCart);
  // The cleanup matters as much as the flag: without it the shell would go on expecting quick
  // actions after the placeholder is gone.
  useEffect(() => {
    shellStore.setState({ expectsQuickActions: true });
    return () => shellStore.setState({ expectsQuickActions: false });
  }, []);
  // The screen is told not to scroll and its header is compact, so the content makes room for the
  // header itself: the safe area plus the header's height.
  const paddingTop = useSafeAreaInsets().top + COMPACT_HEADER_HEIGHT;
  return (
    <Screen
      scroll={false}
      header={<SubAppHeader title="Rurezo" compact actions={null} />}
      contentStyle={[styles.content, { paddingTop }]}
    >
      <View style={styles.chips}>
        {CHIP_WIDTHS.map((width) => (
          <Skeleton key={width} width={width} height={44} radius={radius.pill} />
        ))}
      </View>
      <ProductListSkeleton />
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.lg, paddingHorizontal: GRID_CONTENT_PAD },
  chips: { flexDirection: 'row', gap: space.sm },
});
