import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { useShellStore } from '../shellStore';
import { DOCK_GAP, dockBottomOffset, QUICK_ACTIONS_SIZE } from './dockConstants';

const MAX_TABLET_WIDTH = 460;

type DockLineProps = {
  /** How far the line ends before the window's right edge. */
  onSideRoom: (room: number) => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/**
 * The one place at the lower edge where things float. The quick actions end the line of the dock, since
 * anywhere else they would lie over prices and buttons.
 */
export function DockLine({ onSideRoom, style, children }: DockLineProps) {
  const { width, isTablet } = useBreakpoint();
  const bottom = dockBottomOffset(useSafeAreaInsets().bottom);
  const quickActionsRoom = useQuickActionsRoom();
  const lineWidth = isTablet
    ? Math.min(width - 32, MAX_TABLET_WIDTH + quickActionsRoom)
    : ('100%' as const);
  return (
    <View style={[styles.strip, { bottom }]}>
      <View
        style={[styles.line, { width: lineWidth }, style]}
        onLayout={({ nativeEvent }) => onSideRoom(space.md + nativeEvent.layout.x)}
      >
        {children}
      </View>
    </View>
  );
}

export const useQuickActionsRoom = () =>
  useShellStore(
    ({ quickActions, expectsQuickActions }) => expectsQuickActions || quickActions.length > 0,
  )
    ? QUICK_ACTIONS_SIZE + DOCK_GAP
    : 0;

const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    left: space.md,
    right: space.md,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  line: { maxWidth: '100%', pointerEvents: 'box-none' },
});
