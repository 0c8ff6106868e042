type BarcodeBufferOptions = {
  onScan: (code: string) => void;
  minLength?: number;
  /** Between two keys. Nobody types that fast. */
  maxIntervalMs?: number;
  /** A scanner that is held over a code reads it again and again. */
  dedupeWindowMs?: number;
  /** Where people type digits, too: a few of them may come as fast, but not the Enter after them. */
  hasQuickEnter?: boolean;
};

const PRINTABLE = /^[ -~]$/;

/** Reads the codes of a scanner that types like a keyboard and ends each with Enter. */
export function createBarcodeBuffer({
  onScan,
  minLength = 4,
  maxIntervalMs = 35,
  dedupeWindowMs = 1000,
  hasQuickEnter = false,
}: BarcodeBufferOptions) {
  let typed = '';
  let typedAt = 0;
  let last = { code: '', at: 0 };

  function finish(at: number) {
    const code = typed;
    typed = '';
    if (code.length < minLength) return false;
    if (hasQuickEnter && at - typedAt > maxIntervalMs) return false;
    if (code === last.code && at - last.at < dedupeWindowMs) return true;
    last = { code, at };
    onScan(code);
    return true;
  }

  return {
    /** `at` is in milliseconds. True for a key that came from a scanner, which must press nothing else. */
    handleKey(key: string, at: number): boolean {
      if (key === 'Enter') return finish(at);
      if (!PRINTABLE.test(key)) return false;
      if (at - typedAt > maxIntervalMs) typed = '';
      typed += key;
      typedAt = at;
      return typed.length > 1;
    },
    reset() {
      typed = '';
    },
  };
}
