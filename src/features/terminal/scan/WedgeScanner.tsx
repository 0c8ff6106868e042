import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { createBarcodeBuffer } from '@/domain/scanning/createBarcodeBuffer';
import { useLayers } from '@/ui/overlay/layers';
import { ScannerKeys } from '@/ui/scanner/ScannerKeys';

type WedgeScannerProps = {
  /** The cart lies over the products, and shows what is scanned. */
  cartOpen: boolean;
  onScan: (code: string) => void;
};

/** Takes the codes of a scanner that types like a keyboard, while nothing covers products and cart. */
export function WedgeScanner({ cartOpen, onScan }: WedgeScannerProps) {
  const latest = useRef(onScan);
  useEffect(() => {
    latest.current = onScan;
  });
  const [buffer] = useState(() => createBarcodeBuffer({ onScan: (code) => latest.current(code) }));
  const isInFront = useIsFocused();
  const sheetCount = useLayers(({ layers }) => layers.filter((layer) => !layer.isLeaving).length);
  const isCovered = sheetCount > (cartOpen ? 1 : 0);
  return isInFront && !isCovered ? <ScannerKeys onKey={buffer.handleKey} /> : null;
}
