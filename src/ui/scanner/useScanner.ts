import { useEffect, useRef, useState } from 'react';
import { hapticTap } from '@/core/haptics/haptics';
import { barcodeOf } from '@/core/text/typedCodes';
import { createCodeGate } from './codeGate';

export type ScannerProps = {
  visible: boolean;
  onClose: () => void;
  /**
   * True when the code was used and the sheet is to close; false to keep scanning. Whoever closes the sheet while
   * something is looked up doesn't want it any more.
   */
  onScan: (code: string, isWanted: () => boolean) => Promise<boolean>;
};

/** What the scanner remembers, also while it is closed. */
export function useScanner({ visible, onClose, onScan }: ScannerProps) {
  const [pass] = useState(createCodeGate);
  const [isBusy, setBusy] = useState(false);
  const [isTorchOn, setTorchOn] = useState(false);
  const [isTyping, setTyping] = useState(false);
  const [text, setText] = useState('');
  const closings = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever follows is another scan
  useEffect(
    () => () => {
      closings.current += 1;
    },
    [visible],
  );

  async function handle(code: string) {
    const before = closings.current;
    const isWanted = () => closings.current === before;
    hapticTap();
    setBusy(true);
    try {
      if ((await onScan(code, isWanted)) && isWanted()) onClose();
    } finally {
      setBusy(false);
    }
  }

  const submitText = async () => {
    const code = barcodeOf(text);
    if (!code || !(await pass(code, handle, 'typed'))) return;
    setText('');
    setTyping(false);
  };

  return {
    scan: (code: string) => pass(code, handle),
    isBusy,
    isTorchOn,
    toggleTorch: () => setTorchOn((isOn) => !isOn),
    isTyping,
    setTyping,
    text,
    setText,
    submitText,
  };
}

export type Scanner = ReturnType<typeof useScanner>;
