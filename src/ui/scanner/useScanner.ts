import { useState } from 'react';
import { hapticTap } from '@/core/haptics/haptics';
import { createCodeGate } from './codeGate';

type ScannerOwner = { onClose: () => void; onScan: (code: string) => Promise<boolean> };

/** What the scanner remembers, also while it is closed. */
export function useScanner({ onClose, onScan }: ScannerOwner) {
  const [pass] = useState(createCodeGate);
  const [isBusy, setBusy] = useState(false);
  const [isTorchOn, setTorchOn] = useState(false);
  const [isTyping, setTyping] = useState(false);
  const [text, setText] = useState('');

  const scan = (code: string) =>
    pass(code, async () => {
      hapticTap();
      setBusy(true);
      try {
        if (await onScan(code)) onClose();
      } finally {
        setBusy(false);
      }
    });

  const submitText = async () => {
    const code = text.trim();
    if (!code) return;
    await scan(code);
    setText('');
    setTyping(false);
  };

  return {
    scan,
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
