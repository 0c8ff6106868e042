import { Layer } from '../overlay/Layer';
import { ScannerView } from './ScannerView';
import { type ScannerProps, useScanner } from './useScanner';

type ScanCameraSheetProps = ScannerProps & {
  /** What people may type. */
  entryLabel?: string;
};

/** Reads a code with the camera, or takes one typed by hand. */
export function ScanCameraSheet({ entryLabel, visible, onClose, onScan }: ScanCameraSheetProps) {
  const scanner = useScanner({ visible, onClose, onScan });
  return (
    <Layer visible={visible} onBack={onClose}>
      <ScannerView scanner={scanner} entryLabel={entryLabel} onClose={onClose} />
    </Layer>
  );
}
