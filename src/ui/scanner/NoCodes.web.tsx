/*
 * Feeds the keys that are heard to one buffer, kept in state so a half-read code survives a
 * re-render.
 */
import { useState } from 'react';
import { createBarcodeBuffer } from './createBarcodeBuffer';
import { refuseCode } from './refuseCode';
import { ScannerKeys } from './ScannerKeys';

export function NoCodes() {
  const [buffer] = useState(() => createBarcodeBuffer({ onScan: refuseCode, hasQuickEnter: true }));
  return <ScannerKeys isCovered={false} onKey={buffer.handleKey} />;
}
