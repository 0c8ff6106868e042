import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { cardShadow } from '@/ui';
import { useSidewaysScroll } from '@/ui/chips/useSidewaysScroll';
import { Appear } from '@/ui/motion/Appear';
import { useReportedToastFloor } from '@/ui/toast/toastFloor';
import { colors, space } from '@/ui/tokens';
import { DockButton } from './DockButton';
import { DockCustomizeSheet } from './DockCustomizeSheet';
import { DockLine, useQuickActionsRoom } from './DockLine';
import { DOCK_ANCHOR_WIDTH, dockSlotWidth } from './dockConstants';
import type { DockItem } from './dockItems';
import { GlassMenu } from './GlassMenu';
import { useAppDock, type VisibleDock } from './useAppDock';

/** The floating bar over every screen: the app's shortcuts, and its menu at the thumb. */
export function AppDock() {
  const dock = useAppDock();
  const [rowWidth, setRowWidth] = useState(0);
  const [sideRoom, setSideRoom] = useState(0);
  const quickActionsRoom = useQuickActionsRoom();
  useReportedToastFloor(dock.visible ? dock.menuBottom : null);
  if (!dock.visible) return null;
  const items = dock.primary ? [...dock.otherItems, dock.primary] : dock.otherItems;
  return (
    <>
      <DockLine onSideRoom={setSideRoom} style={{ paddingRight: quickActionsRoom }}>
        <View role="toolbar" aria-label="Dock">
          <Appear duration={160} style={[styles.body, items.length === 0 && styles.emptyBody]}>
            {items.length > 0 ? (
              <>
                <DockRow dock={dock} items={items} width={rowWidth} onWidth={setRowWidth} />
                <View style={styles.separator} />
              </>
            ) : null}
            <DockButton it={dock.anchor} ancho={DOCK_ANCHOR_WIDTH} {...lookOf(dock)} />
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

type DockRowProps = {
  readonly dock: VisibleDock;
  readonly items: readonly DockItem[];
  readonly width: number;
  readonly onWidth: (width: number) => void;
};

function DockRow({ dock, items, width, onWidth }: DockRowProps) {
  const scrollView = useSidewaysScroll();
  // Where not all have room, the way back to selling has to be seen, as has the open screen.
  const showLast = () => {
    if (dock.primary || items.at(-1)?.active) scrollView.current?.scrollToEnd({ animated: false });
  };
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      ref={scrollView}
      horizontal
      bounces={false}
      overScrollMode="never"
      showsHorizontalScrollIndicator={false}
      style={styles.row}
      contentContainerStyle={styles.slots}
      onLayout={({ nativeEvent }) => onWidth(nativeEvent.layout.width)}
      onContentSizeChange={showLast}
    >
      {items.map((item) => (
        <DockButton
          key={item.key}
          it={item}
          ancho={dockSlotWidth(width, items.length)}
          grows
          {...lookOf(dock)}
        />
      ))}
    </ScrollView>
  );
}

const lookOf = ({ appColor, cartCount, activePillBg }: VisibleDock) => ({
  appColor,
  cartCount,
  activePillBg,
});

const styles = StyleSheet.create({
  body: {
    ...cardShadow,
    flexDirection: 'row',
    alignItems: 'center',
    // Keeps the app's name clear of the round corner.
    paddingRight: 4,
    borderRadius: 24,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.controlBorder,
    backgroundColor: colors.dockSurface,
    overflow: 'hidden',
  },
  /** Without a shortcut there is only the app's own button, where it always is. */
  emptyBody: { alignSelf: 'flex-end', paddingLeft: 4, paddingVertical: 3 },
  row: { flex: 1 },
  slots: { flexGrow: 1, alignItems: 'center', gap: 4, paddingHorizontal: 4, paddingVertical: 3 },
  separator: {
    alignSelf: 'stretch',
    width: StyleSheet.hairlineWidth,
    marginVertical: 10,
    backgroundColor: colors.border,
  },
});
