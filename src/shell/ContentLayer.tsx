import type { PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { modality } from '@/platform/modality';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors } from '@/ui/tokens';
import { AppDock } from './dock/AppDock';
import { useDrawerGesture } from './phone/useDrawerGesture';
import { QuickActionsFab } from './quick-actions/QuickActionsFab';
import { useShellStore } from './shellStore';
import { SidebarTab } from './tablet/SidebarTab';
import { useEdgeBackGesture } from './tablet/useEdgeBackGesture';
import { useAppBack } from './useAppBack';

export type Frame = 'phone' | 'tablet' | 'bare';

/**
 * The open screen, with what floats over it. It keeps its place in the tree whatever frame stands
 * around it: a tablet that is turned, or a screen without a frame, must not start all screens afresh.
 */
export function ContentLayer({ frame, children }: PropsWithChildren<{ frame: Frame }>) {
  const { width } = useBreakpoint();
  const { back, canBack } = useAppBack();
  const isSearchActive = useShellStore((state) => state.isSearchActive);
  const setDrawerOpen = useShellStore((state) => state.setDrawerOpen);
  const hasTab = useShellStore((state) => state.isSidebarCollapsed) && frame === 'tablet';
  const isPhone = frame === 'phone';
  const isAside = useShellStore((state) => state.isDrawerOpen) && isPhone;
  const edgeBack = useEdgeBackGesture(back);
  const drawer = useDrawerGesture(isAside, setDrawerOpen, width, canBack || isSearchActive, back);
  const gesture = Gesture.Race(
    drawer.panGesture.enabled(isPhone),
    edgeBack.enabled(frame === 'tablet'),
  );
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y" userSelect="auto">
      <Animated.View
        style={isPhone ? drawer.contentStyle : [styles.content, hasTab && styles.besideTab]}
        {...modality.dormant(isAside)}
      >
        {children}
        {hasTab ? <SidebarTab /> : null}
        {frame === 'bare' ? null : <AppDock />}
        {frame === 'bare' ? null : <QuickActionsFab />}
        {isPhone ? <Animated.View style={drawer.dimStyle} /> : null}
      </Animated.View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1, backgroundColor: colors.bg },
  // With a page's own margin, its first letters stand clear of the tab.
  besideTab: { paddingLeft: 10 },
});
