import { usePathname } from 'expo-router';
import Ellipsis from 'lucide-react-native/icons/ellipsis';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { cardShadow, Glass, PressableScale } from '@/ui';
import { Appear } from '@/ui/motion/Appear';
import { colors, space } from '@/ui/tokens';
import { DOCK_HEIGHT, dockBottomOffset } from '../dock/dockConstants';
import { GlassMenu } from '../dock/GlassMenu';
import { useCurrentApp } from '../dock/useCurrentApp';
import { useShellStore } from '../shellStore';

const SIZE = 52;

/** Opens what the screen in focus offers. It keeps its place above the dock, shown or not. */
export function QuickActionsFab() {
  const actions = useShellStore((state) => state.quickActions);
  const accent = useCurrentApp()?.color ?? colors.accent;
  const dockTop = dockBottomOffset(useSafeAreaInsets().bottom) + DOCK_HEIGHT;
  const path = usePathname();
  const [openedAt, setOpenedAt] = useState<string | null>(null);
  if (openedAt !== null && openedAt !== path) setOpenedAt(null);
  if (actions.length === 0) return null;
  return (
    <>
      <Appear duration={160} style={[styles.place, { bottom: dockTop + 12 }]}>
        <PressableScale
          haptic
          scaleTo={0.92}
          role="button"
          aria-label="Acciones rápidas"
          onPress={() => setOpenedAt(path)}
          style={styles.shadow}
        >
          <Glass interactive style={styles.face}>
            <Ellipsis size={24} color={accent} />
          </Glass>
        </PressableScale>
      </Appear>
      <GlassMenu
        open={openedAt === path}
        onClose={() => setOpenedAt(null)}
        bottom={dockTop + 76}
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
  place: { position: 'absolute', right: space.lg },
  shadow: { ...cardShadow, borderRadius: SIZE / 2 },
  face: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SIZE / 2,
  },
});
