/** A tag at the back of the phone. */
export type NfcTagInfo = {
  /** The chip's own number, or null where the phone doesn't tell. */
  id: string | null;
  /** How many bytes its message may have, as far as the phone knows. */
  capacity: number | null;
  isWritable: boolean;
};

/** The phone's reader. What it rejects with is a few words for the user. */
export type NfcAdapter = {
  /** Whether the phone has one. */
  isSupported: () => Promise<boolean>;
  isEnabled: () => Promise<boolean>;
  /**
   * Resolves with the next tag; null for one that can't hold a message. `isRaw` is for `transceive`,
   * without it the other writes work. The prompt shows where the system has a sheet of its own.
   */
  awaitTag: (prompt: string, isRaw: boolean) => Promise<NfcTagInfo | null>;
  /** Sends the bytes of one command and answers those of the tag. */
  transceive: (command: readonly number[]) => Promise<number[]>;
  /** Takes an NDEF message. */
  writeMessage: (message: readonly number[]) => Promise<void>;
  /** For good. */
  makeReadOnly: () => Promise<void>;
  /** Lets go of the tag, or ends the wait for one. Never rejects. */
  close: () => Promise<void>;
};

export type NfcService = {
  /** Null where this build of the app can't write tags. */
  openAdapter: () => NfcAdapter | null;
};
