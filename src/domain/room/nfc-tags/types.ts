/** A password of a branch's tags, in bytes. */
export type NfcTagKey = {
  /** Four bytes. */
  pwd: number[];
  /** Two bytes, which the tag answers to the right password. */
  pack: number[];
  /** The server's own count of its keys. */
  version: number;
};

/** What this phone wrote last on the tag of a QR point. */
export type NfcTagMark = {
  url: string;
  /** When, or empty. */
  at: string;
  /** Nobody can change the tag any more. */
  locked: boolean;
  /** Only who has the branch's password can change the tag. */
  hasPassword?: boolean;
};
