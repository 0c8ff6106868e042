import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { modality } from '@/platform/modality';
import { LayerIdContext } from '../toast/keptClear';
import { LayerPresenceContext } from './Layer';
import { clearLayers, removeLayer, useLayers } from './layers';
import { useUnreadFront } from './unreadFront';
import { useBackSteps } from './useBackSteps';
import { useHeldFocus } from './useHeldFocus';
import { useKeyGuard } from './useKeyGuard';
import { useSecondTapCover } from './useSecondTapCover';

type OverlayHostProps = {
  /** Another one for each page. */
  page?: string;
  children: ReactNode;
};

/**
 * Draws the app with its sheets, dialogs and scanner above it, in one window. Mounted once, around
 * the screen stack; the `ToastHost` comes after it, so notices lie above everything.
 */
export function OverlayHost({ page = '', children }: OverlayHostProps) {
  const ids = useLayers(useShallow(({ layers }) => layers.map(({ id }) => id)));
  const topId = useLayers(({ layers }) => layers.findLast(({ isLeaving }) => !isLeaving)?.id);
  const front = `${page} ${topId}`;
  const { watchTaps, cover } = useSecondTapCover(front);
  useUnreadFront(front);
  useKeyGuard();
  useBackSteps(topId);
  useLayoutEffect(() => useLayers.setState({ page }), [page]);
  // A sheet that made the app fail must not be there again when the user retries.
  useLayoutEffect(() => clearLayers, []);
  return (
    <View style={styles.fill} {...watchTaps}>
      <View style={styles.fill} {...modality.dormant(topId !== undefined)}>
        {children}
      </View>
      {ids.map((id) => (
        <LayerSlot key={id} id={id} isTop={id === topId} />
      ))}
      {cover}
    </View>
  );
}

function LayerSlot({ id, isTop }: { id: string; isTop: boolean }) {
  const view = useRef<View>(null);
  const layer = useLayers(({ layers }) => layers.find((candidate) => candidate.id === id));
  const isOpen = layer?.isLeaving === false;
  useHeldFocus(view, isOpen);
  if (!layer) return null;
  return (
    <View
      ref={view}
      style={[StyleSheet.absoluteFill, isOpen ? styles.touchable : styles.untouchable]}
      {...modality.dormant(!isTop)}
    >
      <LayerPresenceContext value={{ isShown: isOpen, remove: () => removeLayer(id) }}>
        <LayerIdContext value={id}>{layer.node}</LayerIdContext>
      </LayerPresenceContext>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  touchable: { pointerEvents: 'box-none' },
  untouchable: { pointerEvents: 'none' },
});
