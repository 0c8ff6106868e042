/*
 * Draws the floating dock with its shortcuts, a primary button and the app's own button, together
 * with the menu and the sheet for arranging it. What to show comes from one hook, whose result
 * also holds the open state of both panels. The width taken by the quick actions is kept free on
 * the right and also moves the menu inwards. The dock's height is reported for the toasts, so that
 * they can keep clear of it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { cardShadow } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { Appear } from '@/ui/motion/Appear';
import { ScrollCover } from '@/ui/screen/ScrollCover';
import { useReportedToastFloor } from '@/ui/toast/toastFloor';
import { colors, space } from '@/ui/tokens';
import { DockButton, PrincipalDockButton } from './DockButton';
import { DockCustomizeSheet } from './DockCustomizeSheet';
import { DockLine, useQuickActionsRoom } from './DockLine';
import { DockRow } from './DockRow';
import { DOCK_ANCHOR_WIDTH, DOCK_GAP } from './dockConstants';
import { GlassMenu } from './GlassMenu';
import { useAppDock } from './useAppDock';

/** The floating bar over every screen: the app's shortcuts, and its menu at the thumb. */
export function AppDock() {
  const dock = useAppDock();
  // Reported by DockLine, and 0 until then. Added to the quick actions' room it gives the menu's
  // inset: 40 and 64 make 104, and a sum below space.lg is raised to it.
  const [sideRoom, setSideRoom] = useState(0);
  const quickActionsRoom = useQuickActionsRoom();
  const { isPhone } = useBreakpoint();
  // A hidden dock reports null, so it claims no room from the toasts.
  useReportedToastFloor(dock.visible ? dock.menuBottom : null);
  // The order of the keys counts too, so a swap of two shortcuts is noticed. A missing primary
  // adds an undefined key, which becomes an empty place in the joined text: 'a,b,,0' for two items
  // and no quick actions' room.
  const keys = dock.visible ? [...dock.otherItems, dock.primary].map((item) => item?.key) : [];
  // Compared as text, because a newly built list with the same keys must not block taps.
  const hasMoved = useChangedJustNow([...keys, quickActionsRoom].join());
  // Stands after the hooks, which have to run for a hidden dock as well.
  if (!dock.visible) return null;
  const { appColor, activePillBg, otherItems, primary } = dock;
  const look = { appColor, activePillBg };
  // A missing primary also selects DockButton here, but then nothing is drawn with it.
  const PrimaryButton = primary?.principal ? PrincipalDockButton : DockButton;
  // The app's own button doesn't count as a shortcut. Without any, the separator and the ground
  // behind a phone's dock are left out.
  const hasShortcuts = otherItems.length > 0 || primary !== null;
  return (
    <>
      {isPhone && hasShortcuts ? (
        <View style={[styles.ground, { height: dock.menuBottom - DOCK_GAP }]}>
          <ScrollCover color={colors.bg} end="bottom" />
        </View>
      ) : null}
      <DockLine onSideRoom={setSideRoom} style={{ paddingRight: quickActionsRoom }}>
        <View role="toolbar" aria-label="Dock">
          <Appear duration={160} style={[styles.body, !hasShortcuts && styles.emptyBody]}>
            {otherItems.length > 0 ? <DockRow items={otherItems} look={look} /> : null}
            {primary ? <PrimaryButton it={primary} grows {...look} /> : null}
            {hasShortcuts ? <View style={styles.separator} /> : null}
            <DockButton it={dock.anchor} ancho={DOCK_ANCHOR_WIDTH} {...look} />
            {/* Takes the taps that are meant for what stood there before. */}
            {hasMoved ? <View style={StyleSheet.absoluteFill} /> : null}
          </Appear>
        </View>
      </DockLine>
      <GlassMenu
        open={dock.menu.open}
        onClose={dock.menu.close}
        items={dock.menu.items}
        bottom={dock.menuBottom}
        inset={Math.max(space.lg, sideRoom + quickActionsRoom)}
      />
      <DockCustomizeSheet
        appId={dock.appId}
        open={dock.customize.open}
        onClose={dock.customize.close}
      />
    </>
  );
}

/**
 * A body without shortcuts gets 4 on the left to match the 4 on its right, so the single button
 * has equal margins.
 */
const styles = StyleSheet.create({
  /** Beside and below a phone's dock, only scraps of the content would be in sight. */
  ground: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'box-none' },
  body: {
    ...cardShadow,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 54,
    // Keeps the app's name clear of the round corner.
    paddingRight: 4,
    borderRadius: 24,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.controlBorder,
    backgroundColor: colors.dockSurface,
    overflow: 'hidden',
  },
  /** Without a shortcut there is only the app's own button, where it always is. */
  emptyBody: { alignSelf: 'flex-end', paddingLeft: 4 },
  separator: {
    alignSelf: 'stretch',
    width: StyleSheet.hairlineWidth,
    marginVertical: 10,
    backgroundColor: colors.border,
  },
});
