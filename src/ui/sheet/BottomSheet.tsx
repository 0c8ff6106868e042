import { use, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { modality } from '@/platform/modality';
import { Layer, useLayerPresence } from '../overlay/Layer';
import { useHeldFocus } from '../overlay/useHeldFocus';
import { SheetPanel, type SheetPanelProps } from './SheetPanel';
import { NestedSheetContext } from './sheetContexts';

export type BottomSheetProps = Omit<SheetPanelProps, 'isShown' | 'onHidden'> & {
  /** The sheet never hides itself: its owner answers `onClose`. */
  visible: boolean;
};

/** A panel that slides up over the screens, or over the sheet that lists it in its `sheets`. */
export function BottomSheet({ visible, ...panel }: BottomSheetProps) {
  if (use(NestedSheetContext)) return <StackedSheet visible={visible} {...panel} />;
  return (
    <Layer visible={visible} onBack={panel.onClose}>
      <LayeredSheet {...panel} />
    </Layer>
  );
}

function LayeredSheet(panel: Omit<BottomSheetProps, 'visible'>) {
  const { isShown, remove } = useLayerPresence();
  return <SheetPanel {...panel} isShown={isShown} onHidden={remove} />;
}

function StackedSheet({ visible, ...panel }: BottomSheetProps) {
  const view = useRef<View>(null);
  const [isMounted, setMounted] = useState(false);
  useLayoutEffect(() => {
    if (!visible) return;
    modality.leaveField();
    setMounted(true);
  }, [visible]);
  useHeldFocus(view, visible && isMounted);
  if (!isMounted) return null;
  return (
    <View ref={view} style={[StyleSheet.absoluteFill, !visible && styles.untouchable]}>
      <SheetPanel {...panel} isShown={visible} onHidden={() => setMounted(false)} />
    </View>
  );
}

const styles = StyleSheet.create({ untouchable: { pointerEvents: 'none' } });
