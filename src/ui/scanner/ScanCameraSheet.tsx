import { Layer } from '../overlay/Layer';
import { ScannerView } from './ScannerView';
import { type ScannerProps, useScanner } from './useScanner';

/** Reads a code with the camera, or takes one typed by hand. */
export function ScanCameraSheet({ visible, onClose, onScan }: ScannerProps) {
  const scanner = useScanner({ visible, onClose, onScan });
  return (
    <Layer visible={visible} onBack={onClose}>
      <ScannerView scanner={scanner} onClose={onClose} />
    </Layer>
  );
}
