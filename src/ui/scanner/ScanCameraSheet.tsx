import { Layer } from '../overlay/Layer';
import { ScannerView } from './ScannerView';
import { useScanner } from './useScanner';

type ScanCameraSheetProps = {
  visible: boolean;
  onClose: () => void;
  /** True when the code was used and the sheet is to close; false to keep scanning. */
  onScan: (code: string) => Promise<boolean>;
};

/** Reads a code with the camera, or takes one typed by hand. */
export function ScanCameraSheet({ visible, onClose, onScan }: ScanCameraSheetProps) {
  const scanner = useScanner({ onClose, onScan });
  return (
    <Layer visible={visible} onBack={onClose}>
      <ScannerView scanner={scanner} onClose={onClose} />
    </Layer>
  );
}
