import { use } from 'react';
import { Layer, useLayerPresence } from '../overlay/Layer';
import { SheetPanel, type SheetPanelProps } from './SheetPanel';
import { NestedSheetContext } from './sheetContexts';

export type BottomSheetProps = Omit<SheetPanelProps, 'isShown' | 'onHidden' | 'onBack'> & {
  /** The sheet never hides itself: its owner answers `onClose`. */
  visible: boolean;
};

/** A panel that slides up over the screens, or over the sheet that lists it in its `sheets`. */
export function BottomSheet({ visible, ...panel }: BottomSheetProps) {
  const lower = use(NestedSheetContext);
  const onBack = lower?.onBack ?? panel.onClose;
  return (
    <Layer visible={visible && lower?.isShown !== false} onBack={onBack}>
      <LayeredSheet {...panel} onBack={onBack} />
    </Layer>
  );
}

function LayeredSheet(panel: Omit<SheetPanelProps, 'isShown' | 'onHidden'>) {
  const { isShown, remove } = useLayerPresence();
  return <SheetPanel {...panel} isShown={isShown} onHidden={remove} />;
}
