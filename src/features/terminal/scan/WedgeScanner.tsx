import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { refuseInBetween } from '@/domain/sales/scanning/refusedScans';
import { useLayers } from '@/ui/overlay/layers';
import { createBarcodeBuffer } from '@/ui/scanner/createBarcodeBuffer';
import { onRefusedCode, refuseCode } from '@/ui/scanner/refuseCode';
import { ScannerKeys } from '@/ui/scanner/ScannerKeys';

type WedgeScannerProps = {
  /** How many sheets may lie over the products while codes are read. */
  openSheets: number;
  onScan: (code: string) => void;
};

/** A scanner that reads a code twice takes less, and whoever holds up a second bread takes longer. */
const SAME_READING_MS = 400;

/** Takes the codes of a scanner that types like a keyboard, and tells when nobody can take them. */
export function WedgeScanner({ openSheets, onScan }: WedgeScannerProps) {
  const sheetCount = useLayers(({ layers }) => layers.filter((layer) => !layer.isLeaving).length);
  const isCovered = sheetCount > openSheets;
  const latest = useRef(onScan);
  useEffect(() => {
    latest.current = isCovered ? refuseCode : onScan;
  });
  const [buffer] = useState(() =>
    createBarcodeBuffer({
      onScan: (code) => latest.current(code),
      dedupeWindowMs: SAME_READING_MS,
    }),
  );
  const isInFront = useIsFocused();
  useEffect(() => (isInFront ? onRefusedCode(refuseInBetween) : undefined), [isInFront]);
  if (!isInFront) return null;
  return <ScannerKeys isCovered={isCovered} onKey={buffer.handleKey} />;
}
