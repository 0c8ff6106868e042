import type { FakeTag } from './FakeTag';

type Request = { resolve: (technology: string | null) => void; reject: (error: unknown) => void };

const WRITE = 0xa2;

/** How long the library goes on reading after a session; a whole second on a phone. */
const READS_ON_MS = 2;

/** Stands in for the NFC library: the phone's reader and the tag that is held to it. */
export class FakeNfcManager {
  hasReader = true;
  isOn = true;
  capacity = 137;
  /** Pages are written only after it. */
  pause = Promise.resolve();
  private isReading = false;
  private hasSession = false;
  /** Until a tag answers it. */
  private request: Request | null = null;
  private tag: FakeTag | null = null;
  private onWait = new Set<() => void>();

  isSupported = async () => this.hasReader;
  isEnabled = async () => this.isOn;
  start = async () => {
    if (!this.hasReader) throw new Error('no nfc support');
  };

  requestTechnology = async () => {
    if (this.hasSession) throw new Error('You can only issue one request at a time');
    // A session that is about to end still reads, and takes this one with it.
    this.isReading = true;
    this.hasSession = true;
    return new Promise<string | null>((resolve, reject) => {
      this.request = { resolve, reject };
      for (const tell of this.onWait) tell();
    });
  };

  cancelTechnologyRequest = async () => {
    this.request?.reject(new Error('cancelled'));
    this.request = null;
    this.hasSession = false;
    this.tag = null;
    if (!this.isReading) return;
    await new Promise((resolve) => setTimeout(resolve, READS_ON_MS));
    this.isReading = false;
  };

  getTag = async () =>
    this.tag && { id: this.tag.id, maxSize: this.capacity, isWritable: !this.tag.isLocked };

  nfcAHandler = {
    transceive: async (command: number[]) => {
      if (command[0] === WRITE) await this.pause;
      return this.held().transceive(command);
    },
  };

  ndefHandler = {
    writeNdefMessage: async (message: number[]) => this.held().writeMessage(message),
    makeReadOnly: async () => {
      const tag = this.held();
      if (tag.refusesLock) return false;
      tag.isLocked = true;
      return true;
    },
  };

  /** Forgets the tags that nobody waited for. */
  reset() {
    this.onWait.clear();
    Object.assign(this, { hasReader: true, isOn: true, capacity: 137 });
  }

  private held() {
    if (!this.tag) throw new Error('no tech request available');
    return this.tag;
  }

  /** Takes the phone off its tag. */
  lift() {
    this.tag = null;
  }

  /** Holds a tag to the phone as soon as the app waits for one; null is a card of another kind. */
  async touch(tag: FakeTag | null) {
    while (!this.request || !this.isReading) {
      await new Promise<void>((resolve) => {
        const tell = () => {
          this.onWait.delete(tell);
          resolve();
        };
        this.onWait.add(tell);
      });
    }
    const { resolve } = this.request;
    this.request = null;
    tag?.powerUp();
    this.tag = tag;
    resolve(tag && 'NfcA');
  }
}

export const fakeNfc = new FakeNfcManager();

/** In place of the library's module. */
export const fakeNfcLibrary = {
  default: fakeNfc,
  NfcTech: { Ndef: 'Ndef', NfcA: 'NfcA' },
  NfcAdapter: { FLAG_READER_NFC_A: 1 },
};
