/*
 * Floats a button beside the dock that opens a menu of the actions in the shell store. DockLine
 * places the button and reports the room at its side, which in turn sets the menu's inset. The
 * menu belongs to the path it was opened at, so a change of screen closes it.
 */
import { usePathname } from 'expo-router';
import Zap from 'lucide-react-native/icons/zap';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { cardShadow, Glass, PressableScale } from '@/ui';
import { Appear } from '@/ui/motion/Appear';
import { colors, space } from '@/ui/tokens';
import { DockLine } from '../dock/DockLine';
import { DOCK_GAP, DOCK_HEIGHT, dockBottomOffset, QUICK_ACTIONS_SIZE } from '../dock/dockConstants';
import { GlassMenu } from '../dock/GlassMenu';
import { useCurrentApp } from '../dock/useCurrentApp';
import { useShellStore } from '../shellStore';

/** Opens what the screen in focus offers. It keeps its place beside the dock, shown or not. */
export function QuickActionsFab() {
  const actions = useShellStore((state) => state.quickActions);
  const accent = useCurrentApp()?.color ?? colors.accent;
  // The menu's lower edge lies one gap above the dock's top, counted from the same offset as the
  // dock.
  const menuBottom = dockBottomOffset(useSafeAreaInsets().bottom) + DOCK_HEIGHT + DOCK_GAP;
  // Zero until DockLine reports; the menu's inset is then at least space.lg.
  const [sideRoom, setSideRoom] = useState(0);
  const path = usePathname();
  const [openedAt, setOpenedAt] = useState<string | null>(null);
  // Set while rendering, so React renders again before anything is shown. Comparing paths alone
  // would not do: opened at /orders, the menu would reappear on coming back there from /tables.
  if (openedAt !== null && openedAt !== path) setOpenedAt(null);
  // Must stay below the hooks, whose number may not change between renders. With no actions the
  // button and its menu both go.
  if (actions.length === 0) return null;
  return (
    <>
      <DockLine onSideRoom={setSideRoom}>
        <Appear duration={160} style={styles.place}>
          <PressableScale
            haptic
            scaleTo={0.92}
            role="button"
            aria-label="Acciones rápidas"
            onPress={() => setOpenedAt(path)}
            style={styles.shadow}
          >
            <Glass interactive style={styles.face}>
              <Zap size={24} color={accent} />
            </Glass>
          </PressableScale>
        </Appear>
      </DockLine>
      <GlassMenu
        open={openedAt === path}
        onClose={() => setOpenedAt(null)}
        bottom={menuBottom}
        inset={Math.max(space.lg, sideRoom)}
        items={actions.map(({ id, active = false, ...action }) => ({
          ...action,
          key: id,
          active,
          iconColor: active ? accent : colors.text,
        }))}
      />
    </>
  );
}

const styles = StyleSheet.create({
  place: { alignSelf: 'flex-end' },
  shadow: { ...cardShadow, borderRadius: QUICK_ACTIONS_SIZE / 2 },
  face: {
    width: QUICK_ACTIONS_SIZE,
    height: QUICK_ACTIONS_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: QUICK_ACTIONS_SIZE / 2,
  },
});
