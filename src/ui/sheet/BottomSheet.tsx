import { use } from 'react';
import { useSteady } from '@/core/timing/useSteady';
import { Layer, useLayerPresence } from '../overlay/Layer';
import { SheetPanel, type SheetPanelProps } from './SheetPanel';
import { LowerSheetContext } from './sheetContexts';

export type BottomSheetProps = Omit<SheetPanelProps, 'isShown' | 'onHidden'> & {
  /** The sheet never hides itself: its owner answers `onClose`. */
  visible: boolean;
  /** The system's back button, where it leads to an earlier step instead of out. */
  onBack?: () => void;
};

/** A panel that slides up over the screens, or over the sheet that lists it in its `sheets`. */
export function BottomSheet({ visible, onBack, onClose, ...panel }: BottomSheetProps) {
  const lower = use(LowerSheetContext);
  const close = useSteady(onClose);
  const back = useSteady(onBack ?? onClose);
  return (
    <Layer visible={visible && lower?.isShown !== false} onBack={back} onLeave={close}>
      <LayeredSheet {...panel} onClose={close} />
    </Layer>
  );
}

function LayeredSheet(panel: Omit<SheetPanelProps, 'isShown' | 'onHidden'>) {
  const { isShown, remove } = useLayerPresence();
  return <SheetPanel {...panel} isShown={isShown} onHidden={remove} />;
}
